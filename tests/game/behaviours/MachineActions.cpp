#include <set>
#include "engine/animation/StateAction.h"
#include "engine/animation/StateMachine.h"
#include "engine/content/ContentBuilder.h"
#include "engine/content/ContentFile.h"
#include "engine/core/Type.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Button.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/kit/Holders.h"
#include "tests/game/Heard.h"
#include "tests/game/behaviours/FurnishedRoom.h"

/// One machine that uses every action: tests/stages/dolls/machines.
class MachineActions : public FurnishedRoom {
protected:
    Ref<StateMachine> machine;
    Ref<ZDDraggableObject> ball;
    Ref<ZDSocket> socket;

    void SetUp() override {
        FurnishedRoom::SetUp();
        machine = Put<Transform>("EveryAction", {50, 5})->Owner().Below<StateMachine>();
        ball = Furnish("LivingBall", "Ball", {60, 1});
        socket = Socket("Hook", "Default\\CharLeftHand", {56, 5}, [](SceneObject& hook) { hook.tag = "Animals"; });
        machine->Set<Ref<Object>>("ball", ball);
        machine->Set<Ref<Object>>("socket", socket);
        machine->Set("ballID", ball->IdentifierID());
    }

    template <class T> Ref<T> Part(const char* path) { return FindBelow(machine->Owner(), path)->Get<T>(); }
    template <class T> Ref<T> Stored(const char* name) { return As<T>(machine->Get<Ref<Object>>(name)); }
    std::vector<Value> Array(const char* name) { return machine->Get<std::vector<Value>>(name); }
    std::string Where() {
        return machine->State() == "failed" ? "wrong in " + machine->Get<std::string>("step") : machine->State();
    }
};

TEST_F(MachineActions, TheMachineUsesEveryAction) {
    std::set<const Type*> used;
    auto file = ContentFile::Read("EveryActionStates");
    for (auto& [name, state] : *file->Root().Find("states")->As<JsonValue::Map>())
        if (const JsonValue* actions = state.Find("actions"))
            for (const JsonValue& action : *actions->As<JsonValue::List>())
                used.insert(&TypeNamed(action, *action.Find("type")->As<std::string>()));
    for (const Type* type : Type::DerivedFrom(TypeOf<StateAction>()))
        EXPECT_TRUE(type->module != "Game" || !type->create || used.contains(type)) << type->fullName;
}

TEST_F(MachineActions, ItFindsItsOwnResultsRight) {
    ASSERT_EQ(Where(), "ready");
    EXPECT_EQ(Array("children").at(2), Value(&Part<Transform>("Shape")->Owner()));
    EXPECT_EQ(Array("renderers"), (std::vector<Value>{Part<SpriteRenderer>("Off"), Part<SpriteRenderer>("Picture")}));
    EXPECT_FALSE(Part<SpriteRenderer>("Picture")->IsEnabled());
    EXPECT_NE(machine->Get<Vec2>("flat"), Vec2{});
    EXPECT_EQ(machine->Get<Vec2>("flat") * 2, machine->Get<Vec2>("doubled")) << "one seed, twice the radius";

    machine->SendEvent("next");
    EXPECT_EQ(Where(), "sounding");
    EXPECT_EQ(Stored<ZDPhysics>("physics"), ball->Physics());
    EXPECT_EQ(Stored<ZDCameraManager>("object"), ZDCameraManager::Instance());
}

TEST_F(MachineActions, SoundsAndParticlesStartOnceAndStop) {
    Complaints complaints;
    machine->SetState("sounding");
    Step(10);
    EXPECT_EQ(complaints.text, "") << "nobody wants the voice that has no clip";
    EXPECT_EQ(VoicesOf("toy-motor-loop"), 1);
    EXPECT_NE(machine->Get<int>("unheard"), 0) << "its number is kept, although its voice is not";
    Ref<ParticleSystem> smoke = Part<ParticleSystem>("Smoke"), embers = Part<ParticleSystem>("Smoke/Embers");
    EXPECT_EQ(VoicesOf("boing"), 1) << "although it was asked for twice";
    EXPECT_EQ(VoicesOf("jack-tune"), 1);
    EXPECT_TRUE(Stored<ZDAudioController>("voice")->Loop());
    EXPECT_EQ(Stored<ZDAudioController>("voice")->Volume(), 0.5f);
    EXPECT_TRUE(embers->IsPlaying() && Stored<ParticleSystem>("particles")->IsPlaying());
    EXPECT_FALSE(smoke->Particles().empty());

    machine->SendEvent("next");
    EXPECT_EQ(VoicesOf("boing") + VoicesOf("jack-tune"), 0);
    EXPECT_FALSE(smoke->IsPlaying() || Stored<ParticleSystem>("particles")->IsPlaying());
    EXPECT_TRUE(smoke->Particles().empty());
    machine->SendEvent("next");
    EXPECT_TRUE(smoke->IsPlaying());
}

TEST_F(MachineActions, FollowersGoOnInEveryFrame) {
    machine->SetState("following");
    Step(3);
    Color colour = Part<SpriteRenderer>("Picture")->color;
    EXPECT_EQ(colour.r, 31 / 255.f) << "halved three times, in whole bytes";
    EXPECT_NEAR(colour.a, 0.34f, 0.01f) << "the whole colour pulls it up, its own channel down";

    Touch(FingerAction::Down, {57, 8});
    Step(2);
    Vec3 follower = Part<Transform>("Shape")->WorldPosition(), beside = machine->Place().WorldPosition();
    EXPECT_NEAR(follower.x, 57, 0.1f);
    EXPECT_NEAR(follower.y, 8, 0.1f);
    EXPECT_NEAR(machine->Get<Vec3>("point").x, 0.5f, 0.02f);
    EXPECT_NEAR(beside.x, ball->WorldPositionX() + 1, 0.01f);
    EXPECT_NEAR(beside.y, ball->WorldPositionY() + 2, 0.01f);

    std::set<float> signs;
    for (int i = 0; i < 40; ++i) {
        machine->SetState("following");
        signs.insert(machine->Get<float>("x"));
    }
    EXPECT_EQ(signs, (std::set<float>{-1, 1}));
}

TEST_F(MachineActions, RulesAndListenersLastAsLongAsTheirState) {
    machine->SetState("click");
    for (const char* next : {"press", "ballRefuses", "ballRefuses"}) {
        Part<Button>("Button")->OnClick.Raise();
        EXPECT_EQ(Where(), next);
    }
    Carry(*ball, {56, 4.6f});
    EXPECT_EQ(socket->Count(), 0);
    EXPECT_EQ(Stored<ZDSocket>("object"), socket);

    machine->Set<Ref<Object>>("ball", nullptr);  // the rule is taken off the ball all the same
    machine->SendEvent("next");
    machine->Set<Ref<Object>>("ball", ball);
    Step(120);
    Carry(*ball, {56, 4.6f});
    EXPECT_EQ(socket->Count(), 0);
    EXPECT_EQ(Stored<ZDDraggableObject>("object"), ball);

    machine->Set<Ref<Object>>("object", nullptr);
    machine->SendEvent("next");
    Step(120);
    Heard destroyed(ball->OnDestroyEvent);
    Vec2 finger = HoldAt(*ball, {56, 4.6f});
    EXPECT_EQ(Where(), "listening");
    Touch(FingerAction::Up, finger);
    EXPECT_EQ(Where(), "done");
    EXPECT_FALSE(machine->Get<Ref<Object>>("physics")) << "it cannot take the sender, a socket";
    EXPECT_EQ(destroyed.count, 1);
    EXPECT_EQ(socket->Count(), 0);
}

TEST_F(MachineActions, EmptyVariablesDoNoHarm) {
    machine->Set<Ref<Object>>("ball", nullptr);
    machine->Set<Ref<Object>>("socket", nullptr);
    for (const char* state :
         {"silent", "following", "ballRefuses", "socketRefuses", "holding", "listening", "destroying"}) {
        machine->SetState(state);
        Step(2);
        EXPECT_EQ(Where(), state);
    }
}
