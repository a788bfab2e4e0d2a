#include <gtest/gtest.h>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Component.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/Steps.h"

namespace engine::tests {

struct Slot {
    std::string label;
    Ref<SceneObject> thing;
};
static void Describe(TypeBuilder<Slot>& type) {
    type.Name("Tests", "Copy.Slot");
    type.Field("label", &Slot::label);
    type.Field("thing", &Slot::thing);
}

class Doll : public Component {
public:
    std::vector<Slot> slots;
    std::vector<bool> flags;
    std::optional<int> age;
    Ref<Doll> friendOfMine;
    Ref<Transform> hand;
    Event<> OnHug;
    int undescribed = 0, woke = 0, hugs = 0;

    float Size() const { return size; }
    void SetSize(float value) { size = value; }
    void Hug() { ++hugs; }

protected:
    void Wake() override { ++woke; }

private:
    float size = 1;

    static void Describe(TypeBuilder<Doll>& type) {
        type.Name("Tests", "Copy.Doll");
        type.Base<Component>();
        type.Field("slots", &Doll::slots);
        type.Field("flags", &Doll::flags);
        type.Field("age", &Doll::age);
        type.Field("friendOfMine", &Doll::friendOfMine);
        type.Field("hand", &Doll::hand);
        type.Property("size", &Doll::Size, &Doll::SetSize);
        type.Event("OnHug", &Doll::OnHug);
        type.Method("Hug", &Doll::Hug);
    }
    friend TypeAccess;
};

class Copy : public testing::Test {
protected:
    void TearDown() override { Steps::DestroyEverything(); }
};

TEST_F(Copy, PointsIntoItself) {
    SceneObject& shelf = SceneObject::Create("Shelf");
    SceneObject& source = SceneObject::Create("Doll", &shelf);
    SceneObject& hat = SceneObject::Create("Hat", &source);
    Doll& stranger = shelf.Add<Doll>();
    Doll& doll = source.Add<Doll>();
    doll.slots = {{"head", &hat}, {"elsewhere", &shelf}};
    doll.flags = {true, false, true};
    doll.age = 4;
    doll.friendOfMine = &stranger;
    doll.hand = &hat.Place();
    doll.undescribed = 7;
    doll.SetSize(3);
    doll.OnHug.Add(&stranger, &Doll::Hug);  // code's: not copied
    doll.OnHug.bound.Change().push_back({&doll, "Hug", {}});
    source.tag = "Toy";
    source.SetLayer(9);
    source.hideFlags = 16;
    shelf.Place().SetPosition({1, 1});
    source.Place().SetPosition({2, 3, 4});

    SceneObject& copy = engine::Copy(source);
    EXPECT_EQ(copy.name, "Doll(Clone)");
    EXPECT_EQ(copy.tag + std::to_string(copy.Layer()) + std::to_string(copy.hideFlags), "Toy916");
    EXPECT_EQ(copy.Place().Position(), Vec3(2, 3, 4));
    EXPECT_EQ(copy.Place().Parent(), nullptr);
    EXPECT_EQ(Scenes::Active().Roots().back(), &copy);

    Doll& twin = *copy.Get<Doll>();
    Transform* itsHat = copy.Place().Child("Hat");
    ASSERT_EQ(twin.slots.size(), 2u);
    EXPECT_EQ(twin.slots[0].label + twin.slots[1].label, "headelsewhere");
    EXPECT_EQ(twin.slots[0].thing, &itsHat->Owner());
    EXPECT_EQ(twin.slots[1].thing, &shelf);
    EXPECT_EQ(twin.flags, doll.flags);
    EXPECT_EQ(twin.age, 4);
    EXPECT_EQ(twin.friendOfMine, &stranger);
    EXPECT_EQ(twin.hand, itsHat);
    EXPECT_EQ(twin.undescribed, 0);
    EXPECT_EQ(twin.Size(), 3);
    EXPECT_EQ(twin.woke, 1);
    twin.OnHug.Raise();
    EXPECT_EQ(twin.hugs * 100 + doll.hugs * 10 + stranger.hugs, 100);

    DestroyNow(twin.slots[0].thing);
    EXPECT_TRUE(doll.slots[0].thing);

    SceneObject& again = engine::Copy(copy, &shelf);
    EXPECT_EQ(again.name, "Doll(Clone)(Clone)");
    EXPECT_EQ(again.Place().WorldPosition(), Vec3(3, 4, 4));
}

TEST_F(Copy, StandsWhereItIsTold) {
    SceneObject& parent = SceneObject::Create("parent");
    parent.Place().SetPosition({10, 0});
    parent.Place().SetScale({2, 2, 1});
    SceneObject& source = SceneObject::Create("source");
    source.Place().SetScale({3, 3, 3});
    Transform& place = engine::Copy(source, {4, 6, 1}, {0, 0, 90}, &parent).Place();
    EXPECT_EQ(place.Position(), Vec3(-3, 3, 1));
    EXPECT_EQ(place.WorldAngles(), Vec3(0, 0, 90));
    EXPECT_EQ(place.Scale(), Vec3(3, 3, 3));
}

TEST_F(Copy, OfAnInactiveOneSleepsUntilActivated) {
    SceneObject& source = SceneObject::Create("template");
    source.SetActive(false);
    source.Add<Doll>();
    SceneObject& copy = engine::Copy(source);
    Doll& doll = *copy.Get<Doll>();
    EXPECT_EQ(doll.woke, 0);
    copy.SetActive(true);
    EXPECT_EQ(doll.woke, 1);
}

}

template struct Registered<engine::tests::Slot>;
template struct Registered<engine::tests::Doll>;
