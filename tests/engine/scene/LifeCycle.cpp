#include "engine/scene/LifeCycle.h"
#include <functional>
#include <gtest/gtest.h>
#include "engine/core/Allocations.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/ChangeList.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Steps.h"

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
    void OnPause(bool) override { Hear("pause"); }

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

struct LogEar : Tracked {
    std::vector<std::string> lines;

    LogEar() { Log::OnLine.Add(this, &LogEar::Hear); }
    void Hear(const LogLine& line) { lines.push_back(line.context + ": " + line.text); }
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
    EXPECT_EQ(
        Heard(),
        "start:A1 start:A2 start:B1 start:B2 update:A1 update:A2 update:B1 update:B2 late:A1 late:A2 late:B1 late:B2");
}

TEST_F(LifeCycle, AsksEachAgainAtItsTurn) {
    SceneObject& a = Asleep("A");
    SceneObject& b = SceneObject::Create("B", &a);
    b.Add<Probe>();
    a.Add<Probe>().then = [&](std::string_view callback) {
        if (callback == "wake") b.SetActive(false);
    };
    a.SetActive(true);
    EXPECT_EQ(Heard(), "wake:A on:A");
    b.SetActive(true);
    EXPECT_EQ(Heard(), "wake:B on:B");

    a.Get<Probe>()->then = [&](std::string_view callback) {
        if (callback == "off") a.SetActive(true);
    };
    a.SetActive(false);  // the first callback takes it back before B was told
    EXPECT_EQ(Heard(), "off:A on:A");
}

TEST_F(LifeCycle, DisabledComponentOnlyWakes) {
    SceneObject& a = Asleep("A");
    Probe& probe = a.Add<Probe>();
    probe.SetEnabled(false);
    a.SetActive(true);
    Frame();
    EXPECT_EQ(Heard(), "wake:A");
    probe.SetEnabled(true);
    Frame();
    EXPECT_EQ(Heard(), "on:A start:A update:A late:A");
    probe.SetEnabled(false);
    probe.SetEnabled(true);
    a.SetActive(false);
    a.SetActive(true);
    EXPECT_EQ(Heard(), "switched-off:A on:A off:A on:A");
    Frame();
    EXPECT_EQ(Heard(), "update:A late:A");
}

TEST_F(LifeCycle, OnAndOffWithinOneCallBringsNoStart) {
    SceneObject& a = SceneObject::Create("A");
    Probe& probe = a.Add<Probe>();
    a.SetActive(false);
    Frame();
    EXPECT_EQ(Heard(), "wake:A on:A off:A");
    a.SetActive(true);
    probe.SetEnabled(false);
    probe.SetEnabled(true);
    Frame();
    EXPECT_EQ(Heard(), "on:A switched-off:A on:A start:A update:A late:A");
}

TEST_F(LifeCycle, StartsComeInTheirOrder) {
    SceneObject::Create("socket").Add<LastProbe>();
    SceneObject::Create("door").Add<Probe>().then = [](std::string_view callback) {
        if (callback == "start") SceneObject::Create("lamp").Add<Probe>();
    };
    SceneObject::Create("manager").Add<FirstProbe>();
    Heard();
    Scenes::StartPending();
    EXPECT_EQ(Heard(), "start:manager start:door wake:lamp on:lamp start:lamp start:socket");
    Frame();
    EXPECT_EQ(Heard(),
              "update:manager update:socket update:door update:lamp late:manager late:socket late:door late:lamp");
}

TEST_F(LifeCycle, TheManagerGoesFirst) {
    SceneObject& room = Asleep("room");
    SceneObject::Create("toy", &room).Add<Probe>();
    SceneObject::Create("manager", &room).Add<FirstProbe>();
    room.SetActive(true);
    EXPECT_EQ(Heard(), "wake:manager wake:toy on:manager on:toy");
}

TEST_F(LifeCycle, WhatAnUpdateCreatesComesInTheNextFrame) {
    SceneObject::Create("A").Add<Probe>().then = [done = false](std::string_view callback) mutable {
        if (callback == "update" && !std::exchange(done, true)) SceneObject::Create("B").Add<Probe>();
    };
    Heard();
    Frame();
    EXPECT_EQ(Heard(), "start:A update:A wake:B on:B late:A");
    Frame();
    EXPECT_EQ(Heard(), "start:B update:A update:B late:A late:B");
}

TEST_F(LifeCycle, UpdatesKeepTheOrderOfWaking) {
    std::vector<SceneObject*> objects;
    for (int i = 0; i < 8; ++i)
        objects.push_back(&SceneObject::Create(std::to_string(i))), objects.back()->Add<Probe>();
    Frame();
    objects[1]->SetActive(false);
    for (int i : {0, 3, 4, 6}) Destroy(objects[i]);
    Frame();
    objects[1]->SetActive(true);
    SceneObject::Create("8").Add<Probe>();
    Heard();
    Frame();
    EXPECT_EQ(Heard(), "start:8 update:1 update:2 update:5 update:7 update:8 late:1 late:2 late:5 late:7 late:8");
}

TEST_F(LifeCycle, AnErrorEndsOnlyItsCallback) {
    LogEar ear;
    SceneObject& a = SceneObject::Create("A");
    SceneObject& b = Asleep("B", &a);
    b.Add<Probe>().then = [](std::string_view callback) {
        if (callback != "start") throw std::runtime_error("no " + std::string(callback));
    };
    b.SetActive(true);
    Frame();
    EXPECT_EQ(Heard(), "wake:B on:B start:B update:B late:B");
    EXPECT_EQ(ear.lines, (std::vector<std::string>{"A/B: Probe.Wake: no wake", "A/B: Probe.OnEnabled: no on",
                                                   "A/B: Probe.Update: no update", "A/B: Probe.LateUpdate: no late"}));
}

TEST_F(LifeCycle, ParentsPassActivityOn) {
    SceneObject& a = SceneObject::Create("A");
    a.Add<Probe>();
    SceneObject& off = Asleep("off");
    Heard();
    a.Place().SetParent(&off.Place());
    EXPECT_EQ(Heard(), "off:A");
    a.Place().SetParent(nullptr);
    EXPECT_EQ(Heard(), "on:A");
}

TEST_F(LifeCycle, DestroysAtTheEndOfTheFrame) {
    SceneObject& room = SceneObject::Create("room");
    SceneObject& a = SceneObject::Create("A", &room);
    Ref<Probe> probe = &SceneObject::Create("B", &a).Add<Probe>();
    SceneObject& other = SceneObject::Create("C");
    other.Add<Probe>();
    probe->then = [&](std::string_view callback) {
        if (callback == "end") Destroy(&other);
    };
    Heard();
    Destroy(&a);
    Destroy(&a);
    EXPECT_EQ(room.Place().Children().size(), 1u);
    EXPECT_EQ(room.Below<Probe>(), probe);
    Frame();
    EXPECT_EQ(Heard(), "start:B start:C update:B update:C late:B late:C off:B end:B off:C end:C");
    EXPECT_FALSE(probe);
    EXPECT_TRUE(room.Place().Children().empty());
}

TEST_F(LifeCycle, DestroysAtOnceWithTheTreeReadable) {
    SceneObject& a = SceneObject::Create("A");
    SceneObject& b = SceneObject::Create("B", &a);
    SceneObject& asleep = Asleep("asleep", &a);
    asleep.Add<Probe>();
    Ref<Probe> probe = &b.Add<Probe>();
    bool read = true;
    a.Add<Probe>().then = probe->then = [&](std::string_view callback) {
        read &= a.Below<Probe>() && b.Above<Probe>() && a.Place().Children().size() == 2 && !b.IsActiveInHierarchy();
        if (callback == "off") SceneObject::Create("child", &b).Add<Probe>();  // never wakes
    };
    Heard();
    DestroyNow(&a);
    EXPECT_EQ(Heard(), "off:A off:B end:A end:B");
    EXPECT_TRUE(read);
    EXPECT_FALSE(probe);
    EXPECT_FALSE(Scenes::First<Probe>());
}

TEST_F(LifeCycle, DestroysLaterAlsoWhileInactive) {
    SceneObject& source = Asleep("template");
    source.Add<Probe>();
    Ref<SceneObject> copy = &Copy(source);
    DestroyAfter(copy, 0.6f);
    FrameLoop::Step(35);
    EXPECT_TRUE(copy);
    FrameLoop::Step(1);  // works through this frame and goes at its end
    EXPECT_FALSE(copy);
    EXPECT_EQ(Heard(), "");
}

TEST_F(LifeCycle, WhoLeavesADyingTreeLives) {
    SceneObject& shelf = SceneObject::Create("shelf");
    SceneObject& toy = SceneObject::Create("toy", &shelf);
    toy.Add<Probe>();
    shelf.Add<Probe>().then = [&](std::string_view callback) {
        if (callback == "off") toy.Place().SetParent(nullptr);
    };
    Heard();
    DestroyNow(&shelf);
    EXPECT_EQ(Heard(), "off:shelf end:shelf");
    EXPECT_TRUE(toy.IsAlive() && toy.IsActiveInHierarchy());
}

TEST_F(LifeCycle, DestroysOneComponent) {
    SceneObject& a = SceneObject::Create("A");
    Ref<Probe> one = &a.Add<Probe>(), two = &a.Add<Probe>();
    two->mark = "2";
    Heard();
    DestroyNow(one);
    EXPECT_EQ(Heard(), "off:A end:A");
    EXPECT_FALSE(one);
    EXPECT_EQ(a.Get<Probe>(), two);
}

TEST_F(LifeCycle, MemoryStaysWhileItIsPinned) {
    SceneObject& a = SceneObject::Create("A");
    Probe& probe = a.Add<Probe>();
    auto freed = std::make_shared<int>();
    std::weak_ptr<int> watch = freed;
    probe.then = [freed = std::move(freed)](std::string_view) {};
    {
        Pin pin(probe);
        DestroyNow(&a);
        Steps::Destroy();
        EXPECT_FALSE(watch.expired());
        EXPECT_EQ(probe.Owner().name, "A");
    }
    Steps::Destroy();
    EXPECT_TRUE(watch.expired());
}

TEST_F(LifeCycle, ASceneTakesAlongWhatIsCreatedWhileItGoes) {
    SceneObject::Create("A").Add<Probe>().then = [](std::string_view callback) {
        if (callback == "off") SceneObject::Create("puff").Add<Probe>();
    };
    Heard();
    Steps::DestroyEverything();
    EXPECT_EQ(Heard(), "off:A end:A");
    EXPECT_FALSE(Scenes::First<Probe>(Where::Loaded));
}

TEST_F(LifeCycle, AFrameOnceWarmAllocatesNothing) {
    SceneObject& hand = SceneObject::Create("hand");
    SceneObject& toy = SceneObject::Create("toy");
    SceneObject::Create("part", &toy).Add<Probe>();
    ChangeList changes;
    changes.Watch(toy);
    std::vector<Ref<Probe>> found;
    auto drag = [&](float x) {
        toy.Place().SetWorldPosition({x, 1});
        toy.Place().SetParent(x > 2 ? &hand.Place() : nullptr);
        toy.SetActive(x > 1);
        toy.AllBelow(found, Inactive::Include);
        changes.Take([](SceneObject&) {});
        heard.clear();
        Frame();
    };
    for (int i = 0; i < 8; ++i) drag(i % 4);
    int64_t before = Allocations();
    for (int i = 0; i < 8; ++i) drag(i % 4);
    EXPECT_EQ(Allocations() - before, 0);
}

TEST_F(LifeCycle, TellsOfPausesInTheOrderOfWaking) {
    SceneObject& a = Asleep("A");
    a.Add<Probe>();
    SceneObject::Create("B").Add<Probe>();
    a.SetActive(true);
    SceneObject::Create("C").Add<Probe>().SetEnabled(false);
    Heard();
    Steps::Pause(true);
    EXPECT_EQ(Heard(), "pause:B pause:A");
}

}

template struct Registered<engine::tests::Probe>;
template struct Registered<engine::tests::LastProbe>;
template struct Registered<engine::tests::FirstProbe>;
