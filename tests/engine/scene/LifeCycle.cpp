#include "engine/scene/LifeCycle.h"
#include <functional>
#include <gtest/gtest.h>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Steps.h"
#include "engine/scene/Transform.h"

namespace engine::tests {

static std::string heard;

/// Tells which callback came, by the name of its object and a number.
class Probe : public Component {
public:
    std::string mark;
    std::function<void(std::string_view)> then;

    void Hear(std::string_view callback) {
        heard += std::string(heard.empty() ? "" : " ") + std::string(callback) + ":" + Owner().name + mark;
        if (then) then(callback);
    }

protected:
    void Wake() override { Hear("wake"); }
    void OnEnabled() override { Hear("on"); }
    void Start() override { Hear("start"); }
    void Update() override { Hear("update"); }
    void LateUpdate() override { Hear("late"); }
    void OnDisabled() override { Hear(IsEnabled() ? "off" : "switched-off"); }
    void OnDestroyed() override { Hear("end"); }

private:
    static void Describe(TypeBuilder<Probe>& type) {
        type.Name("Tests", "LifeCycle.Probe");
        type.Base<Component>();
    }
    friend TypeAccess;
};

class LastProbe : public Probe {
    static void Describe(TypeBuilder<LastProbe>& type) {
        type.Name("Tests", "LifeCycle.LastProbe");
        type.Base<Probe>();
        type.StartsLast();
    }
    friend TypeAccess;
};

class FirstProbe : public Probe {
    static void Describe(TypeBuilder<FirstProbe>& type) {
        type.Name("Tests", "LifeCycle.FirstProbe");
        type.Base<Probe>();
        type.GoesFirst();
    }
    friend TypeAccess;
};

class LifeCycle : public testing::Test {
protected:
    void SetUp() override { heard.clear(); }
    void TearDown() override { Steps::DestroyEverything(); }

    static std::string Heard() { return std::exchange(heard, ""); }
    static SceneObject& Asleep(std::string name, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create(std::move(name), parent);
        object.SetActive(false);
        return object;
    }
    static void Frame() {
        Steps::Start();
        Steps::Update();
        Steps::LateUpdate();
        Steps::Destroy();
    }
};

TEST_F(LifeCycle, WakesAllBeforeItEnablesAny) {
    SceneObject& a = Asleep("A");
    SceneObject& b = SceneObject::Create("B", &a);
    for (SceneObject* object : {&a, &b}) object->Add<Probe>().mark = "1", object->Add<Probe>().mark = "2";
    EXPECT_EQ(Heard(), "");
    a.SetActive(true);
    EXPECT_EQ(Heard(), "wake:A1 wake:A2 wake:B1 wake:B2 on:A1 on:A2 on:B1 on:B2");
    Frame();
    EXPECT_EQ(Heard(), "start:A1 start:A2 start:B1 start:B2 update:A1 update:A2 update:B1 update:B2 late:A1 late:A2 late:B1 late:B2");
}

TEST_F(LifeCycle, DestroysAtTheEndOfTheFrame) {
    SceneObject& a = SceneObject::Create("A");
    Ref<Probe> probe = &SceneObject::Create("B", &a).Add<Probe>();
    Heard();
    Destroy(&a);
    Destroy(&a);
    EXPECT_TRUE(probe);
    Steps::Destroy();
    EXPECT_FALSE(probe);
    EXPECT_EQ(Heard(), "off:B end:B");
}

}

template struct Registered<engine::tests::Probe>;
template struct Registered<engine::tests::LastProbe>;
template struct Registered<engine::tests::FirstProbe>;
