#include <gtest/gtest.h>
#include <map>
#include <set>
#include "Hex.h"
#include "engine/animation/AnimationCurve.h"
#include "engine/core/Date.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Rect.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/serialization/field/CircularReferenceException.h"
#include "game/serialization/field/MemberAdder.h"
#include "game/serialization/field/Providers.h"

using namespace engine;

enum class Mood : int32_t { Calm, Wild };

// One stored record in the shapes it had over the years. `Strings` share the hashes of equal names.
namespace FieldRecordsTypes {
struct Pet {
    int32_t id = 0;
    std::string name;
};
struct PetWithScore {
    int32_t id = 5;
    int32_t score = 6;
};
struct PetRenamed {
    int32_t number = 0;
    std::string called;
};
struct PetRetyped {
    int16_t id = 5;
    std::string name;
};
struct Basket {
    Pet pet;
    std::optional<Pet> guest;
    std::vector<Pet> more;
};
struct Doll {
    int32_t depth = 0;
    std::vector<Doll> inside;
};
struct Hooked : IWriteHooks {
    std::string stored;
    int value = 0;
    void BeforeWrite() override { stored = std::to_string(value); }
    void AfterRead() override { value = std::stoi(stored); }
};

void Describe(TypeBuilder<Pet>& type) {
    type.Name("Tests", "Pet");
    type.Field("name", &Pet::name);
    type.Field("id", &Pet::id);
}
void Describe(TypeBuilder<PetWithScore>& type) {
    type.Name("Tests", "PetWithScore");
    type.Field("id", &PetWithScore::id);
    type.Field("score", &PetWithScore::score);
}
void Describe(TypeBuilder<PetRenamed>& type) {
    type.Name("Tests", "PetRenamed");
    type.Field("number", &PetRenamed::number).WasNamed("nr").WasNamed("id");
    type.Field("called", &PetRenamed::called).WasNamed("name");
}
void Describe(TypeBuilder<PetRetyped>& type) {
    type.Name("Tests", "PetRetyped");
    type.Field("id", &PetRetyped::id);
    type.Field("name", &PetRetyped::name);
}
void Describe(TypeBuilder<Basket>& type) {
    type.Name("Tests", "Basket");
    type.Field("pet", &Basket::pet);
    type.Field("guest", &Basket::guest);
    type.Field("more", &Basket::more);
}
void Describe(TypeBuilder<Doll>& type) {
    type.Name("Tests", "Doll");
    type.Field("depth", &Doll::depth);
    type.Field("inside", &Doll::inside);
}
void Describe(TypeBuilder<Hooked>& type) {
    type.Name("Tests", "Hooked");
    type.Field("stored", &Hooked::stored);
}
}
using namespace FieldRecordsTypes;
void Describe(TypeBuilder<Mood>& type) { type.Name("Tests", "Mood"); }

template struct Registered<FieldRecordsTypes::Pet>;
template struct Registered<FieldRecordsTypes::PetWithScore>;
template struct Registered<FieldRecordsTypes::PetRenamed>;
template struct Registered<FieldRecordsTypes::PetRetyped>;
template struct Registered<FieldRecordsTypes::Basket>;
template struct Registered<FieldRecordsTypes::Doll>;
template struct Registered<FieldRecordsTypes::Hooked>;
template struct Registered<Mood>;

class FieldRecords : public testing::Test {
protected:
    USerializer serializer{ProvidersUtils::GetDefaultProviders(), DataTypesDatabase::ForSharing()};

    template <class T> Bytes Write(const T& value) {
        MemoryStream stream;
        SerializerOutput output(64, &stream);
        EXPECT_TRUE(serializer.Serialize(output, value));
        output.Flush();
        return stream.bytes;
    }
    /// The whole must be read, whatever was understood.
    template <class T> void Read(const Bytes& bytes, T& value) {
        MemoryStream stream(bytes);
        SerializerInput input(64, &stream);
        EXPECT_TRUE(serializer.TryDeserialize(input, value));
        EXPECT_EQ(input.Left(), 0);
    }
    template <class T> void ExpectBytes(const T& value, const char* bytes) {
        EXPECT_EQ(ToHex(Write(value)), ToHex(FromHex(bytes)));
        T read{};
        Read(FromHex(bytes), read);
        EXPECT_EQ(ToHex(Write(read)), ToHex(FromHex(bytes)));
    }
};

static const char* const StoredPet =
    "14 00 00 00 | 02 | 72 63 00 00 06 | 22 97 77 01 0D | 07 00 00 00 | 03 61 00 62 00";

namespace {
struct Notes : ILogger {
    std::string& text;
    explicit Notes(std::string& text) : text(text) {}
    void Error(std::string message) override { text += message; }
};
}

TEST_F(FieldRecords, StoredForms) {
    ExpectBytes(Pet{7, "ab"}, StoredPet);
    ExpectBytes(std::optional<Pet>(), "FF FF FF FF");
    ExpectBytes(std::optional<Pet>(Pet{7, "ab"}), StoredPet);
    ExpectBytes(true, "01");
    ExpectBytes(Mood::Wild, "01 00 00 00");
    ExpectBytes(Vec3(1, 2, 3), "00 00 80 3F 00 00 00 40 00 00 40 40");
    ExpectBytes(Color32{255, 128, 0, 255}, "FF 80 00 FF");
    ExpectBytes(Keyframe{0, 0, 0, 0, 0, 0, 2},
                "00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 02");
    ExpectBytes(Date::FromBinary(0x4000000000000005), "05 00 00 00 00 00 00 40");  // UTC
    ExpectBytes(Rect{1, 2, 3, 0}, "00 00 80 3F 00 00 00 40 00 00 40 40 00 00 00 00");
    ExpectBytes('a', "61 00");
    ExpectBytes(u'\u20AC', "AC 20");
    ExpectBytes(5LL, "05 00 00 00 00 00 00 00");
    ExpectBytes(std::optional<int>(), "01 00 00 00 00");
    ExpectBytes(std::optional<int>(-1), "06 00 00 00 | 01 | 06 | FF FF FF FF");
    ExpectBytes(std::array<int, 2>{1, 2}, "0A 00 00 00 | 02 | 06 | 01 00 00 00 | 02 00 00 00");
    ExpectBytes(std::set<int>{2, 1}, "0A 00 00 00 | 02 | 06 | 01 00 00 00 | 02 00 00 00");
    ExpectBytes(std::optional<std::string>(), "00");
    ExpectBytes(std::optional<std::string>(""), "01");

    ExpectBytes(std::vector<int32_t>{1, 2}, "0A 00 00 00 | 02 | 06 | 01 00 00 00 | 02 00 00 00");
    ExpectBytes(std::vector<int32_t>(), "01 00 00 00 00");
    ExpectBytes(std::optional<std::vector<int32_t>>(), "FF FF FF FF");
    ExpectBytes(std::optional<std::vector<int32_t>>(std::in_place), "01 00 00 00 00");
    ExpectBytes(std::vector<bool>{true, false}, "04 00 00 00 | 02 | 04 | 01 00");
    ExpectBytes(std::vector<Mood>{Mood::Wild}, "06 00 00 00 | 01 | 06 | 01 00 00 00");
    ExpectBytes(std::vector<std::string>{"a"}, "05 00 00 00 | 01 | 0D | 02 61 00");
    ExpectBytes(std::vector<std::vector<uint8_t>>{{5}, {}},
                "0E 00 00 00 | 02 | 0E | 03 00 00 00 01 01 05 | 01 00 00 00 00");
    ExpectBytes(std::vector<Vec2>{{1, 2}, {3, 0}},
                "12 00 00 00 | 02 | 10 | 00 00 80 3F 00 00 00 40 00 00 40 40 00 00 00 00");
}

TEST_F(FieldRecords, SerializersAreMadeAnewAfterAClear) {
    EXPECT_TRUE(serializer.PreCacheType(engine::StorageOf<Pet>()));
    serializer.Clear();
    ExpectBytes(Pet{7, "ab"}, StoredPet);
}

TEST_F(FieldRecords, NumberedMembers) {
    AnimationCurve curve;
    curve.keys.resize(1);
    curve.postWrapMode = 8;
    ExpectBytes(
        curve,
        "31 00 00 00 | 03 | 01 00 00 00 0E | 03 00 00 00 01 | 04 00 00 00 01 |"
        "1B 00 00 00 | 17 01 | 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 00 | 00 | 08");
    ExpectBytes(AnimationCurve(),
                "18 00 00 00 | 03 | 01 00 00 00 0E | 03 00 00 00 01 | 04 00 00 00 01 | 02 00 00 00 17 00 | 00 | 00");
    ExpectBytes(Ref<PhysicsMaterial>(), "FF FF FF FF");
    Ref<PhysicsMaterial> rubber;
    Read(FromHex("1B 00 00 00 | 03 | 01 00 00 00 0B | 02 00 00 00 0B | 03 00 00 00 0D | 00 00 00 3F | 00 00 80 3F | 02 "
                 "72 00"),
         rubber);
    EXPECT_EQ(rubber->bounciness, 0.5f);
    EXPECT_EQ(rubber->name, "r");
    Padding padding;
    Read(FromHex("10 00 00 00 | 02 | 02 00 00 00 06 | 09 00 00 00 04 | 05 00 00 00 | 01"), padding);  // 9 is unknown
    EXPECT_EQ(padding.right, 5);

    MemberAdder adder(TypeOf<Pet>(), serializer);
    for (int32_t hash : {5, 1, 3, -1}) adder.AddField<&Pet::id>(hash);
    adder.AddProperty(7, "missing");
    std::vector<int32_t> order;
    for (auto& member : adder.GetMembers()) order.push_back(member.hash);
    EXPECT_EQ(order, (std::vector<int32_t>{-1, 1, 3, 5}));
    EXPECT_THROW(adder.AddProperty(3, "name"), std::logic_error);
    for (int32_t hash = 100; hash < 351; ++hash) adder.AddField<&Pet::id>(hash);
    EXPECT_THROW(adder.AddField<&Pet::id>(351), std::length_error);
}

TEST_F(FieldRecords, Dates) {
    Date date{638'000'000'000'000'000, Date::Kind::Utc}, read;
    Bytes bytes = Write(date);
    EXPECT_EQ(static_cast<int>(bytes[7]) >> 6, 1);  // the kind lies in the top two bits
    Read(bytes, read);
    EXPECT_EQ(read, date);
    EXPECT_EQ(read.kind, Date::Kind::Utc);
}

TEST_F(FieldRecords, FieldsMayChange) {
    PetWithScore withScore;  // the name is unknown, the score new
    Read(FromHex(StoredPet), withScore);
    EXPECT_EQ(withScore.id, 7);
    EXPECT_EQ(withScore.score, 6);

    PetRenamed renamed;
    Read(FromHex(StoredPet), renamed);
    EXPECT_EQ(renamed.number, 7);
    EXPECT_EQ(renamed.called, "ab");

    PetRetyped retyped;  // another kind of number is passed over
    Read(FromHex(StoredPet), retyped);
    EXPECT_EQ(retyped.id, 5);
    EXPECT_EQ(retyped.name, "ab");

    Pet longer;  // something follows inside the record
    Read(FromHex("16 00 00 00 | 02 | 72 63 00 00 06 | 22 97 77 01 0D | 07 00 00 00 | 03 61 00 62 00 | 99 99"), longer);
    EXPECT_EQ(longer.name, "ab");

    Pet none{3, "kept"};
    Read(FromHex("FF FF FF FF"), none);
    EXPECT_EQ(none.name, "kept");
}

TEST_F(FieldRecords, WhatIsStoredCanBeDecidedElsewhere) {
    struct NoTexts : ISerializationPolicy {
        bool ShouldSerialize(const Type& type) const override { return &type != &TypeOf<Basket>(); }
        bool ShouldSerialize(const FieldInfo& field) const override { return field.storage->kind != Kind::Text; }
        std::vector<std::string> GetAlternateNames(const FieldInfo&) const override { return {}; }
    };
    USerializer choosy{ProvidersUtils::GetDefaultProviders(), DataTypesDatabase::ForSharing(),
                       std::make_unique<NoTexts>()};
    auto read = [&](auto value) {
        MemoryStream stream(FromHex(StoredPet));
        SerializerInput input(64, &stream);
        EXPECT_TRUE(choosy.TryDeserialize(input, value));
        return value;
    };
    EXPECT_EQ(read(Pet{1, "kept"}).id, 7);
    EXPECT_EQ(read(Pet{1, "kept"}).name, "kept");
    EXPECT_EQ(read(PetRenamed{}).number, 0) << "its former names do not count here";
    EXPECT_FALSE(choosy.PreCacheType(StorageOf<Basket>()));

    std::string heard;
    choosy.Logger = std::make_unique<Notes>(heard);
    MemberAdder(TypeOf<Pet>(), choosy).AddProperty(7, "missing");
    EXPECT_EQ(heard, "Pet custom serializer, cannot get field missing");
}

TEST_F(FieldRecords, AListTellsOfElementsWithoutAKind) {
    struct Nameless : ISerializationProvider, DataSerializer {
        Nameless() : DataSerializer(0) {}
        std::shared_ptr<DataSerializer> TryGet(USerializer&, const Storage& type) override {
            return &type == &StorageOf<double>() ? std::make_shared<Nameless>() : nullptr;
        }
        void Write(const void*, SerializerOutput&, IReferenceWriter*) const override {}
        void Read(void*, SerializerInput&, IReferenceReader*) const override {}
    };
    USerializer::Providers providers;
    providers.push_back(std::make_unique<Nameless>());
    providers.push_back(std::make_unique<ListSerializer>());
    USerializer careless{std::move(providers), DataTypesDatabase::ForSharing()};
    std::string heard;
    careless.Logger = std::make_unique<Notes>(heard);
    careless.PreCacheType(StorageOf<std::vector<double>>());
    EXPECT_TRUE(heard.ends_with("Element data type is none, something went wrong!")) << heard;
}

TEST_F(FieldRecords, EveryKindCanBePassedOver) {
    struct Case {
        int type;
        const char* value;
    } cases[] = {
        {1, "01"},
        {2, "01"},
        {3, "01 02"},
        {4, "01"},
        {5, "01 02"},
        {6, "01 02 03 04"},
        {7, "01 02 03 04 05 06 07 08"},
        {8, "01 02"},
        {9, "01 02 03 04"},
        {10, "01 02 03 04 05 06 07 08"},
        {11, "01 02 03 04"},
        {12, "01 02 03 04 05 06 07 08"},
        {13, "02 61 00"},
        {13, "00"},
        {14, "FF FF FF FF"},
        {14, "03 00 00 00 AA BB CC"},
        {15, "03 00 00 00 AA BB CC"},
        {16, "01 02 03 04 05 06 07 08"},
        {17, "01 02 03 04 05 06 07 08 09 0A 0B 0C"},
        {18, "01 02 03 04 05 06 07 08 09 0A 0B 0C 0D 0E 0F 10"},
        {21, "01 02 03 04"},
        {22, "01 02 03 04"},
        {23, "01 02 03 04 05 06 07 08 09 0A 0B 0C 0D 0E 0F 10 11 12 13 14 15 16 17 18 19"},
        {24, "01 02 03 04"},
        {25, "FF FF FF FF"},
        {25, "03 00 00 00 AA BB CC 2A 00 00 00"},
        {26, "01 00 00 00 AA 2A 00 00 00"},
    };
    for (const Case& c : cases) {  // an unknown field before the id
        Bytes inside = FromHex("02 | 01 00 00 00 00 | 72 63 00 00 06"), value = FromHex(c.value),
              id = FromHex("07 00 00 00");
        inside[5] = static_cast<std::byte>(c.type);
        inside.insert(inside.end(), value.begin(), value.end());
        inside.insert(inside.end(), id.begin(), id.end());
        Bytes bytes = FromHex("00 00 00 00");
        bytes[0] = static_cast<std::byte>(inside.size());
        bytes.insert(bytes.end(), inside.begin(), inside.end());
        Pet pet;
        Read(bytes, pet);
        EXPECT_EQ(pet.id, 7) << "type " << c.type;
    }
}

TEST_F(FieldRecords, ListsMayChangeTheirElements) {
    std::vector<double> numbers{1, 2, 3};
    Read(Write(std::vector<float>{7, 8}), numbers);
    EXPECT_EQ(numbers, (std::vector<double>{0, 0}));
    std::vector<Quaternion> turns(1);
    Read(Write(std::vector<Vec3>(2)), turns);
    EXPECT_EQ(turns, std::vector<Quaternion>(2, {0, 0, 0, 0}));
    std::vector<Pet> pets(100, {1, "x"});  // elements that are there are filled, not replaced
    Read(Write(std::vector<PetWithScore>(90)), pets);
    ASSERT_EQ(pets.size(), 90u);
    EXPECT_EQ(pets[89].id, 5);
    EXPECT_EQ(pets[89].name, "x");
}

TEST_F(FieldRecords, ArraysKeepTheirLengthAndMapsOnlyWhatWasStored) {
    std::array<int, 2> two{8, 9};
    Read(Write(std::vector<int>{1, 2, 3}), two);
    EXPECT_EQ(two, (std::array{1, 2}));
    Read(Write(std::vector<int>{4}), two);
    EXPECT_EQ(two, (std::array{4, 0}));

    const std::map<std::string, std::vector<int>> stored{{"a", {1}}, {"b", {2, 3}}};
    std::map<std::string, std::vector<int>> read{{"a", {7}}, {"c", {}}};
    Read(Write(stored), read);
    EXPECT_EQ(read, stored);
}

TEST_F(FieldRecords, RecordsInRecords) {
    Basket basket{{1, "one"}, Pet{2, "two"}, {{3, "three"}, {4, ""}}}, read;
    Read(Write(basket), read);
    EXPECT_EQ(read.guest->name, "two");
    EXPECT_EQ(read.more.at(1).id, 4);
    Read(Write(Basket()), read);
    EXPECT_FALSE(read.guest);
    EXPECT_TRUE(read.more.empty());
}

TEST_F(FieldRecords, NestingEnds) {
    auto nested = [](int depth) {
        Doll doll;
        for (int i = 1; i < depth; ++i) {
            Doll outer{i};
            outer.inside.push_back(std::move(doll));
            doll = std::move(outer);
        }
        return doll;
    };
    Doll read;
    Read(Write(nested(31)), read);
    EXPECT_EQ(read.inside.at(0).inside.at(0).depth, 28);
    EXPECT_THROW(Write(nested(32)), CircularReferenceException);
    Write(nested(31));  // the failure left nothing behind
}

TEST_F(FieldRecords, HooksRunAroundIt) {
    Hooked hooked, read;
    hooked.value = 42;
    Read(Write(hooked), read);
    EXPECT_EQ(read.value, 42);
}

TEST_F(FieldRecords, WhatCannotBeStoredIsLeftOut) {
    MemoryStream stream;
    SerializerOutput output(64, &stream);
    EXPECT_FALSE(serializer.Serialize(output, Ref<Object>()));  // no provider for references here
    output.Flush();
    EXPECT_TRUE(stream.bytes.empty());

    DataTypesDatabase numbers;
    for (int i = 0; i < 240; ++i) numbers.Register<ByteDataTypeLogic>();
    EXPECT_THROW(numbers.Register<ByteDataTypeLogic>(), std::length_error);
}
