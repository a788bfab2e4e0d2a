#include <gtest/gtest.h>
#include "engine/core/TypeBuilder.h"

using namespace engine;

namespace {
enum class Taste : uint8_t { Sweet, Sour = 5 };
void Describe(TypeBuilder<Taste>& type) {
    type.Name("Tests", "Tests.Taste");
    type.Choice("Sweet", Taste::Sweet);
    type.Choice("Sour", Taste::Sour);
}

class Fruit : public Object {
public:
    int count = 3;
    Taste taste = Taste::Sweet;
    std::vector<bool> bites;
    Ref<Fruit> twin;
    Event<int, Fruit*> OnEaten;
    std::string log;

    float Weight() const { return weight; }
    void SetWeight(float value) { weight = value; }
    void Eat() { log += "Eat "; }
    void EatSome(int bites) { log += std::to_string(bites) + " "; }
    void EatWith(Fruit* other) { log += other ? "other " : "alone "; }
    int Count() const { return count; }
    void Season(Taste value) { taste = value; }

    static void Describe(TypeBuilder<Fruit>& type) {
        type.Name("Tests", "Tests.Fruit");
        type.Base<Object>();
        type.Field("count", &Fruit::count).WasNamed("number").Mark("Counted");
        type.Field("taste", &Fruit::taste);
        type.Field("bites", &Fruit::bites);
        type.Field("twin", &Fruit::twin);
        type.Property("weight", &Fruit::Weight, &Fruit::SetWeight);
        type.Event("OnEaten", &Fruit::OnEaten);
        type.Method("Eat", &Fruit::Eat);
        type.Method("Eat", &Fruit::EatSome);
        type.Method("Eat", &Fruit::EatWith);
        type.Method("Count", &Fruit::Count);
        type.Method("Season", &Fruit::Season);
        type.StartsLast();
    }

private:
    float weight = 1;
};

class Apple : public Fruit {
public:
    std::string sort = "red";
    static void Describe(TypeBuilder<Apple>& type) {
        type.Name("Tests", "Tests.Apple");
        type.Base<Fruit>();
        type.Field("sort", &Apple::sort);
    }
};

struct Ear : Tracked {
    std::vector<Value> heard;
    void Hear(std::span<const Value> arguments) { heard.assign(arguments.begin(), arguments.end()); }
};
}
template struct Registered<Taste>;
template struct Registered<Fruit>;
template struct Registered<Apple>;

TEST(Type, IdsAndHashesAreFileFormat) {
    Type type;
    type.module = "abc";
    for (const char* name : {"abc", "a.b+c"}) {
        type.fullName = name;
        EXPECT_EQ(Types::HashOf(type), 1808326551);
    }
    EXPECT_EQ(FieldInfo::HashOf("id"), 25458);
    EXPECT_EQ(FieldInfo::HashOf("name"), 24614690);
}

TEST(Type, KnowsItsFamily) {
    const Type& apple = TypeOf<Apple>();
    EXPECT_EQ(Type::Find("Tests.Apple"), &apple);
    EXPECT_EQ(Type::Find("Tests.Pear"), nullptr);
    EXPECT_EQ(Type::ById(apple.id), &apple);
    EXPECT_EQ(apple.Name(), "Apple");
    EXPECT_TRUE(apple.Is(TypeOf<Fruit>()));
    EXPECT_FALSE(TypeOf<Fruit>().Is(apple));
    EXPECT_TRUE(apple.startsLast);  // inherited
    EXPECT_EQ(Type::DerivedFrom(TypeOf<Fruit>()), std::vector<const Type*>{&apple});
    std::unique_ptr<Object> made(apple.Create());
    EXPECT_EQ(&TypeOf(*made), &apple);
    EXPECT_THROW(TypeOf<Taste>().Create(), std::logic_error);
}

TEST(Type, FieldsAreReadAndWritten) {
    Apple apple;
    const Type& type = TypeOf(apple);
    EXPECT_EQ(type.Field("number"), type.Field("count"));
    EXPECT_TRUE(type.Field("count")->HasMark("Counted"));
    EXPECT_EQ(type.Field("sort")->declaredIn, &type);
    EXPECT_EQ(type.Field("weight")->Get(apple), Value(1));

    type.Field("weight")->Set(apple, 2.5f);
    EXPECT_EQ(apple.Weight(), 2.5f);
    type.Field("taste")->Set(apple, "Sour");
    EXPECT_EQ(apple.taste, Taste::Sour);
    type.Field("count")->Set(apple, 1e20);  // the nearest that fits
    EXPECT_EQ(apple.count, INT32_MAX);
    type.Field("twin")->Set(apple, &apple);
    EXPECT_EQ(apple.twin, &apple);
    EXPECT_EQ(type.Field("twin")->Get(apple), Value(&apple));
    type.Field("twin")->Set(apple, {});
    EXPECT_EQ(apple.twin, nullptr);
    EXPECT_THROW(type.Field("sort")->Set(apple, 3), std::invalid_argument);
    EXPECT_THROW(type.Field("taste")->Set(apple, "Bitter"), std::invalid_argument);

    const FieldInfo& bites = *type.Field("bites");
    bites.Write(&apple, [&](void* list) {
        bites.storage->resize(list, 2);
        bites.storage->At(list, 1, [](void* bite) { *static_cast<bool*>(bite) = true; });
    });
    EXPECT_EQ(apple.bites, (std::vector<bool>{false, true}));
}

TEST(Type, CallsByNameFindTheFittingMethod) {
    Apple apple;
    Call(apple, "Eat");
    Call(apple, "Eat", {3.9});
    Call(apple, "Eat", {&apple});
    Call(apple, "Season", {"Sour"});
    EXPECT_EQ(apple.log, "Eat 3 other ");
    EXPECT_EQ(apple.taste, Taste::Sour);
    EXPECT_EQ(Call(apple, "Count"), Value(3));
    EXPECT_THROW(Call(apple, "Eat", {"text"}), std::invalid_argument);
    EXPECT_THROW(Call(apple, "Drink"), std::invalid_argument);
}

TEST(Type, BoundCallsTakeTheEventsArgumentsWhereTheyFit) {
    Apple apple;
    auto other = std::make_unique<Apple>();
    SharedList<BoundCall>& bound = TypeOf(apple).Event("OnEaten")->Bound(&apple);
    bound.Change() = {{&apple, "Eat", {}}, {&apple, "Eat", 7}, {other.get(), "Drink", {}}};
    EXPECT_TRUE(apple.OnEaten.HasListeners());
    EXPECT_THROW(apple.OnEaten.Raise(1, nullptr), std::invalid_argument);
    other.reset();  // a dead target is skipped
    apple.OnEaten.Raise(1, nullptr);
    EXPECT_EQ(apple.log, "Eat 7 Eat 7 ");  // two arguments fit no Eat, so it gets none
    apple.OnEaten.RemoveAllListeners();
    EXPECT_TRUE(apple.OnEaten.HasListeners());  // designers' bindings stay
}

TEST(Type, EventsAreHeardByName) {
    Apple apple;
    Ear ear;
    Listen(apple, "OnEaten", &ear, &Ear::Hear);
    apple.OnEaten.Raise(2, &apple);
    EXPECT_EQ(ear.heard, (std::vector<Value>{2, &apple}));
    StopListening(apple, "OnEaten", &ear, &Ear::Hear);
    EXPECT_FALSE(apple.OnEaten.HasListeners());
    EXPECT_THROW(Listen(apple, "OnPeeled", &ear, &Ear::Hear), std::invalid_argument);
}

TEST(Type, RefusesWhatWouldConfuseSaves) {
    auto refusal = [](std::vector<const Type*> types) -> std::string {
        try {
            Types::Check(types);
            return "";
        } catch (const std::logic_error& error) {
            return error.what();
        }
    };
    Type a, b;
    a.cppName = "A", a.fullName = "Same", a.id = 1;
    b.cppName = "B", b.fullName = "Same", b.id = 2;
    EXPECT_EQ(refusal({&a, &b}), "A and B share the name Same");
    b.fullName = "Other", b.id = 1;
    EXPECT_EQ(refusal({&a, &b}), "A and B share a type id: rename one");
    a.fields.resize(2);
    a.fields[0].name = "Aa", a.fields[1].name = "BB";
    EXPECT_EQ(refusal({&a}), "A has two fields with one hash: Aa and BB");
    EXPECT_EQ(refusal({Type::All().begin(), Type::All().end()}), "");
}
