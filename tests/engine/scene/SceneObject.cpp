#include "engine/scene/SceneObject.h"
#include <gtest/gtest.h>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Component.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Send.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/Steps.h"

namespace engine::tests {

struct ILamp {
    virtual std::string Light() const = 0;
};

class Marker : public Component {
    static void Describe(TypeBuilder<Marker>& type) {
        type.Name("Tests", "SceneObject.Marker");
        type.Base<Component>();
    }
    friend TypeAccess;
};

/// Needs a marker beside it, and answers to a call by name.
class Lamp : public Component, public ILamp {
public:
    float brightness = 0;

    std::string Light() const override { return Owner().name; }
    void Shine(float value) {
        if (value < 0) throw std::runtime_error("too dark");
        brightness = value;
    }

private:
    static void Describe(TypeBuilder<Lamp>& type) {
        type.Name("Tests", "SceneObject.Lamp");
        type.Base<Component, ILamp>();
        type.Requires<Marker>();
        type.Method("Shine", &Lamp::Shine);
    }
    friend TypeAccess;
};

class SceneObject : public testing::Test {
protected:
    void TearDown() override { Steps::DestroyEverything(); }

    template <class T> static std::string Names(const std::vector<Ref<T>>& found) {
        std::string names;
        for (const Ref<T>& one : found) names += one->Light();
        return names;
    }
};

TEST_F(SceneObject, AddsWhatAComponentRequires) {
    engine::SceneObject& object = engine::SceneObject::Create("a");
    object.Add<Lamp>();
    object.Add<Lamp>();
    std::vector<Ref<Component>> all;
    object.AllOn(all);
    ASSERT_EQ(all.size(), 4u);
    EXPECT_EQ(&TypeOf(*all[0]), &TypeOf<Transform>());
    EXPECT_EQ(&TypeOf(*all[1]), &TypeOf<Marker>());
    EXPECT_EQ(&TypeOf(*all[2]), &TypeOf<Lamp>());
}

TEST_F(SceneObject, LooksUpByActivityAndOrder) {
    engine::SceneObject& a = engine::SceneObject::Create("a");
    engine::SceneObject& p = engine::SceneObject::Create("p", &a);
    engine::SceneObject& inner = engine::SceneObject::Create("i", &p);
    engine::SceneObject& q = engine::SceneObject::Create("q", &a);
    for (engine::SceneObject* object : {&p, &inner, &q}) object->Add<Lamp>().SetEnabled(false);
    p.SetActive(false);

    EXPECT_EQ(a.Below<ILamp>()->Light(), "q");
    EXPECT_EQ(a.Below<ILamp>(Inactive::Include)->Light(), "p");
    EXPECT_FALSE(p.Below<ILamp>());
    EXPECT_FALSE(inner.Below<ILamp>());
    EXPECT_EQ(inner.Above<Lamp>()->Light(), "i");
    EXPECT_FALSE(inner.Above<Lamp>(Inactive::Skip));
    EXPECT_FALSE(a.Get<Lamp>());

    std::vector<Ref<ILamp>> lamps;
    a.AllBelow(lamps);
    EXPECT_EQ(Names(lamps), "q");
    a.AllBelow(lamps, Inactive::Include);
    EXPECT_EQ(Names(lamps), "piq");
    inner.AllAbove(lamps);
    EXPECT_EQ(Names(lamps), "ip");

    engine::SceneObject& lasting = engine::SceneObject::Create("l");
    lasting.Add<Lamp>();
    Scenes::Preserve(lasting);
    engine::SceneObject::Create("z").Add<Lamp>();
    Scenes::All(lamps);
    EXPECT_EQ(Names(lamps), "qzl");
    Scenes::All(lamps, Where::ActiveScene, Inactive::Include);
    EXPECT_EQ(Names(lamps), "piqz");
    EXPECT_EQ(Scenes::First<ILamp>()->Light(), "p");
}

TEST_F(SceneObject, InABlueprintOnlyItsOwnSwitchesCount) {
    engine::SceneObject& blueprint = LifeCycle::CreateLoose("b");
    LifeCycle::CreateLoose("c", &blueprint).Add<Lamp>();
    EXPECT_EQ(blueprint.InScene(), nullptr);
    EXPECT_EQ(blueprint.Below<Lamp>()->Light(), "c");
    DestroyNow(&blueprint);
}

TEST_F(SceneObject, SendReachesEveryFittingMethod) {
    engine::SceneObject& object = engine::SceneObject::Create("a");
    Lamp& first = object.Add<Lamp>();
    Lamp& second = object.Add<Lamp>();
    first.SetEnabled(false);
    object.SetActive(false);
    EXPECT_EQ(Send(object, "Shine", {2}), 2);
    EXPECT_EQ(first.brightness + second.brightness, 4);
    EXPECT_EQ(Send(object, "Shine", {-1.0f}), 2);  // two errors are logged
    EXPECT_EQ(Send(object, "Shine"), 0);
    EXPECT_EQ(Send(object, "Shine", {"bright"}), 0);
    EXPECT_EQ(Send(object, "Glow"), 0);
}

TEST_F(SceneObject, OnlyRootsOutliveTheirScene) {
    engine::SceneObject& root = engine::SceneObject::Create("root");
    engine::SceneObject& child = engine::SceneObject::Create("child", &root);
    Scenes::Preserve(child);
    EXPECT_EQ(child.InScene(), &Scenes::Active());
    Scenes::Preserve(root);
    EXPECT_EQ(child.InScene(), &Scenes::Lasting());
    Scenes::Move(root, Scenes::Active());
    EXPECT_EQ(child.InScene(), &Scenes::Active());
}

}

template struct Registered<engine::tests::Marker>;
template struct Registered<engine::tests::Lamp>;
