#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Box.h"
#include "engine/render/ParticleRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "engine/scene/Scenes.h"
#include "game/behaviours/carrying/ZDEDraggableAutoDestroy.h"
#include "game/behaviours/carrying/ZDEFadeObject.h"
#include "game/behaviours/carrying/ZDEOnGroundSound.h"
#include "game/behaviours/carrying/ZDESpriteManager.h"
#include "game/behaviours/effects/DestroyParticle.h"
#include "game/behaviours/effects/IHasCrumbColor.h"
#include "game/behaviours/effects/ZDEDestroyEffect.h"
#include "game/behaviours/effects/ZDEHoverParticleSystem.h"
#include "game/behaviours/effects/ZDEOnClickParticleSystem.h"
#include "game/behaviours/effects/ZDEOnReceiveParticleSystem.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/household/cleaning/ZDETrash.h"
#include "game/kit/Effects.h"
#include "game/kit/ParticleScaler.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "tests/game/Heard.h"
#include "tests/game/Playroom.h"

struct RedCrumbs : Component, IHasCrumbColor {
    Color CrumbColor() const override { return {1, 0, 0}; }
    static void Describe(TypeBuilder<RedCrumbs>& type) {
        type.Name("Tests", "CarriedProps.RedCrumbs");
        type.Base<Component, IHasCrumbColor>();
    }
};
template struct Registered<RedCrumbs>;

/// Effects, fading and looks of things that are carried about.
class CarriedProps : public Playroom {
protected:
    Complaints complaints;

    void TearDown() override {
        EXPECT_EQ(complaints.text, "");
        Playroom::TearDown();
        for (const Ref<ParticleSystem>& system : Systems())
            if (system) DestroyNow(&system->Owner());
    }

    static std::vector<Ref<ParticleSystem>> Systems() {
        std::vector<Ref<ParticleSystem>> all;
        Scenes::All(all, Where::Loaded, Inactive::Skip);
        return all;
    }
    static ZDEInstantiateParticleSystem& Emitter(SceneObject& parent, const char* effect) {
        SceneObject& holder = SceneObject::Create("Emitter", &parent);
        holder.SetActive(false);
        auto& emitter = holder.Add<ZDEInstantiateParticleSystem>();
        emitter.particleBlueprint = Assets::Load<SceneObject>(effect);
        holder.SetActive(true);
        return emitter;
    }
    ZDDraggableObject& Toy() {
        ZDDraggableObject& toy = SleepingThing("Toy", 25, 1);
        toy.Physics()->SetKinematic(true);
        toy.socketTags = {{{"Toys\\Box"}, {}}, {{"Toys\\Rail"}, {}}};
        return toy;
    }
    ZDSocket& Socket(const char* tag, float x) {
        ZDSocket& socket = SleepingSocket("Socket", {x, 5}, {2, 2}, tag);
        socket.SetActive(true);
        return socket;
    }
    static float Alpha(ZDDraggableObject& toy) { return toy.Sprites()->MainSprite()->color.a; }
};

TEST_F(CarriedProps, EmitterTintsSystemBySystem) {
    const Color red{1, 0, 0}, blue{0, 0, 1},
        own =
            Assets::Load<SceneObject>("FireEffect")->Place().Child("Core")->Owner().Get<ParticleSystem>()->color.first;
    struct Case {
        Color color;
        bool children;
        std::vector<Color> list;
        Color second;
    } cases[] = {{{}, true, {blue}, own},
                 {red, false, {blue}, own},
                 {red, true, {blue}, blue},
                 {red, true, {{}, blue}, red},
                 {red, true, {}, red}};
    for (const Case& each : cases) {
        SceneObject& prop = Asleep("Prop");
        auto& emitter = Emitter(prop, "FireEffect");
        emitter.color = each.color, emitter.applyToChildren = each.children, emitter.childrenColors = each.list;
        prop.SetActive(true);
        EXPECT_EQ(emitter.particleSys->color.first == red, each.color == red);
        EXPECT_EQ(emitter.particleSys->Place().Child("Core")->Owner().Get<ParticleSystem>()->color.first, each.second);
    }
}

TEST_F(CarriedProps, EmitterScalesOnceAlsoInACopy) {
    SceneObject& blueprint = SceneObject::Create("Comet", root);
    blueprint.Add<ParticleScaler>();
    blueprint.Add<ParticleRenderer>();
    blueprint.Add<TrailRenderer>();
    blueprint.Get<ParticleSystem>()->velocity = {2, 4, 6};
    SceneObject& prop = Asleep("Prop");
    auto& emitter = prop.Add<ZDEInstantiateParticleSystem>();
    emitter.particleBlueprint = &blueprint, emitter.particleScale = 0.5f;
    prop.SetActive(true);
    SceneObject& copy = Copy(prop, root);
    ASSERT_EQ(copy.Place().Children().size(), 1u);
    Ref<ParticleSystem> system = copy.Get<ZDEInstantiateParticleSystem>()->ParticleSystem();
    EXPECT_EQ(system->Place().Parent(), &copy.Place());
    EXPECT_EQ(system->velocity, Vec3(1, 2, 0));
    EXPECT_EQ(system->size.max, 0.5f);
    EXPECT_EQ(system->Owner().Get<TrailRenderer>()->widthMultiplier, 0.5f);
    EXPECT_EQ(system->Owner().hideFlags, 52);
}

TEST_F(CarriedProps, EmitterThatPlaysFromTheStartDoesSoWheneverItIsShown) {
    SceneObject& prop = Asleep("Prop");
    auto& emitter = Emitter(prop, "FireEffect");
    emitter.playOnAwake = true;
    for (int time = 0; time < 2; ++time) {
        prop.SetActive(true);
        for (const Ref<ParticleSystem>& system : Systems()) EXPECT_TRUE(system->IsPlaying()) << system->Path();
        EXPECT_GT(Systems().size(), 1u);
        prop.SetActive(false);
    }
}

TEST_F(CarriedProps, EmitterThatWouldCopyItselfSaysSo) {
    SceneObject& prop = Asleep("Prop");
    prop.Add<ZDEInstantiateParticleSystem>().particleBlueprint = &prop;
    prop.SetActive(true);
    EXPECT_NE(complaints.Take().find("its own holder"), std::string::npos);
}

TEST_F(CarriedProps, OneShotsRemoveThemselves) {
    Ref<SceneObject> spawned = Kit::SpawnEffect(Assets::Load<SceneObject>("FireEffect"), {25, 5});
    Ref<SceneObject> timed = &Copy(*Assets::Load<SceneObject>("PuffBurst"), root), early = &Copy(*timed, root);
    timed->Add<DestroyParticle>();
    early->Add<DestroyParticle>().DestoryMe();
    ZDDraggableObject& toy = Toy();
    toy.Owner().Add<ZDEOnClickParticleSystem>().ps = Assets::Load<SceneObject>("HeartsBurst");
    toy.SetActive(true);
    Press({25, 1.5f}), Lift({25, 1.5f});
    Step(35);
    EXPECT_TRUE(spawned && timed && !early);
    EXPECT_FALSE(toy.Owner().Below<ParticleSystem>()->Particles().empty());
    toy.SetActive(false);
    Step(120);
    toy.SetActive(true);
    EXPECT_TRUE(Systems().empty());
}

TEST_F(CarriedProps, EffectsFollowListedSockets) {
    Socket("Toys\\Box", 28), Socket("Toys\\Rail", 30);
    for (bool whileInside : {false, true}) {
        ZDDraggableObject& toy = Toy();
        auto& emitter = Emitter(toy.Owner(), "SparkleEffect");
        if (whileInside) toy.Owner().Add<ZDEOnReceiveParticleSystem>().mySockets = {{"Toys\\Box"}};
        else toy.Owner().Add<ZDEHoverParticleSystem>().mySockets = {{"Toys\\Box"}};
        toy.SetActive(true);
        Press({25, 1.5f});
        Move({25, 1.5f}, {30, 5});
        EXPECT_FALSE(Kit::IsEffectPlaying(&emitter));
        Move({30, 5}, {27.5f, 5});
        EXPECT_EQ(Kit::IsEffectPlaying(&emitter), !whileInside);
        Lift({27.5f, 5});
        EXPECT_EQ(Kit::IsEffectPlaying(&emitter), whileInside);
        toy.SetActive(false), toy.SetActive(true);  // its holder was parked
        EXPECT_EQ(Kit::IsEffectPlaying(&emitter), whileInside);
        toy.CurrentSocketParent()->Discard(&toy);
        EXPECT_FALSE(Kit::IsEffectPlaying(&emitter));
        DestroyNow(&toy.Owner());
    }
}

TEST_F(CarriedProps, ForgottenThingPuffsButNotInTheBin) {
    ZDSocket &bin = Socket("Miscs\\TrashCan", 28), &box = Socket("Toys\\Box", 31);
    bin.Owner().Add<ZDETrash>();
    ZDDraggableObject& toy = Toy();
    auto& emitter = Emitter(toy.Owner(), "PuffBurst");
    emitter.playOnAwake = true;
    emitter.SetActive(false);  // as a save holds it
    toy.Owner().Add<RedCrumbs>();
    auto& effect = toy.Owner().Add<ZDEDestroyEffect>();
    effect.effectGO = &emitter.Owner();
    toy.SetActive(true);
    Step();
    Heard gone(toy.OnDestroyEvent);
    bin.Receive(&toy);
    Step(2);
    EXPECT_EQ(gone.count, 1);
    EXPECT_TRUE(Systems().empty());

    box.Receive(&toy);
    effect.Destroy();
    EXPECT_EQ(gone.count, 1);
    box.Discard(&toy);
    effect.countdown = 0.01f;
    Step(5);
    EXPECT_EQ(gone.count, 2);
    ASSERT_EQ(Systems().size(), 1u);
    EXPECT_EQ(Systems()[0]->Particles().at(0).color, Color(1, 0, 0));
    effect.dontTrigger = true;
    Step(60);
    EXPECT_TRUE(Systems().empty());
}

TEST_F(CarriedProps, LitterWaitsFadesAndComesBackWhole) {
    ZDDraggableObject& toy = Toy();
    toy.Owner().Add<ZDEFadeObject>().fadeOnStart = true;
    Heard gone(toy.OnDestroyEvent);
    toy.SetActive(true);
    Step(121);
    EXPECT_EQ(Alpha(toy), 1);
    Step(60);
    EXPECT_NEAR(Alpha(toy), 0.5f, 0.01f);
    Step(60);
    EXPECT_EQ(gone.count, 1);
    EXPECT_EQ(Alpha(toy), 1);
}

TEST_F(CarriedProps, WhatAFingerRestsOnDoesNotFade) {
    ZDDraggableObject& toy = Toy();
    toy.Owner().Add<ZDEFadeObject>().fadeOnStart = true;
    Heard gone(toy.OnDestroyEvent);
    toy.SetActive(true);
    Step(150);
    const Vec2 finger = toy.WorldPosition() + Vec2{0, 0.3f};
    Press(finger), Step(300);
    EXPECT_EQ(gone.count, 0);
    EXPECT_EQ(Alpha(toy), 1);
    Lift(finger), Step(300);
    EXPECT_EQ(gone.count, 1);
}

TEST_F(CarriedProps, InterruptedFadeLeavesItWholeAndAbleToFade) {
    ZDSocket& keeps = Socket("Toys\\Rail", 28);
    std::function<void(ZDDraggableObject&)> interruptions[] = {
        [](auto& toy) { toy.Owner().template Get<ZDEFadeObject>()->StopFade(); },
        [](auto& toy) { toy.DestroyMe(), ZDPoolManager::Instance()->BeforeSave(); },
        [](auto& toy) { toy.SetActive(false), toy.SetActive(true); }, [&](auto& toy) { keeps.Receive(&toy); }};
    for (auto& interrupt : interruptions) {
        ZDSocket& fades = Socket("Toys\\Box", 31);
        ZDDraggableObject& toy = Toy();
        auto& fade = toy.Owner().Add<ZDEFadeObject>();
        fade.disableOnFade = true;
        fade.inSocketFade = {{.tag = {"Toys\\Box"}, .fadeTime = 4, .disableColliders = true},
                             {.tag = {"Toys\\Rail"}, .noFade = true}};
        toy.SetActive(true);
        Step();
        fades.Receive(&toy);
        Step(61);
        EXPECT_NEAR(Alpha(toy), 0.75f, 0.01f);
        EXPECT_TRUE(toy.Physics()->DraggableCollider()->IsLocked());
        interrupt(toy);
        EXPECT_EQ(Alpha(toy), 1);
        EXPECT_TRUE(toy.Physics()->Simulated() && !toy.Physics()->DraggableCollider()->IsLocked());
        Heard gone(toy.OnDestroyEvent);
        fade.StartFade();
        Step(245);
        EXPECT_EQ(gone.count, 1);
    }
}

TEST_F(CarriedProps, NothingFadesOutOfAFingerOrAHand) {
    ZDDraggableObject& doll = Thing("Doll", 28, 4);
    doll.Physics()->SetKinematic(true);
    ZDSocket& hand = Socket("Toys\\Rail", 28);
    hand.Place().SetParent(&doll.Place());
    for (bool fromTheStart : {false, true}) {
        ZDDraggableObject& sheet = Toy();
        auto& fade = sheet.Owner().Add<ZDEFadeObject>();
        fade.fadeOnClick = true;
        fade.fadeOnStart = fromTheStart;
        sheet.SetActive(true);
        Heard gone(sheet.OnDestroyEvent);
        Step(150);  // the second one has begun to fade
        Press({25, 1.5f});
        Move({25, 1.5f}, {25, 2});
        Step(600);
        EXPECT_EQ(Alpha(sheet), 1);
        Lift({25, 2});
        Step(60);
        hand.Receive(&sheet);
        Step(600);
        EXPECT_EQ(Alpha(sheet), 1);
        EXPECT_EQ(gone.count, 0);
        hand.DiscardAll();
        Step(300);
        EXPECT_EQ(gone.count, 1) << "it lies unused";
        DestroyNow(&sheet.Owner());
    }
}

TEST_F(CarriedProps, AFadeThatWasCutOffKeepsTheTimesOfItsSocket) {
    ZDSocket& box = Socket("Toys\\Box", 31);
    ZDDraggableObject& toy = Toy();
    toy.Owner().Add<ZDEFadeObject>().inSocketFade = {{.tag = {"Toys\\Box"}, .fadeTime = 4}};
    toy.SetActive(true);
    Step();
    box.Receive(&toy);
    Step(30);
    toy.SetActive(false);
    toy.SetActive(true);
    Step(61);
    EXPECT_NEAR(Alpha(toy), 0.75f, 0.01f);
}

TEST_F(CarriedProps, TowelHasThreeLooks) {
    Socket("Toys\\Rail", 28);
    ZDDraggableObject& towel = Toy();
    auto& stackable = towel.Owner().Add<ZDEStackable>();
    stackable.ID = "towel";
    auto& looks = towel.Owner().Add<ZDESpriteManager>();
    Ref<SpriteRenderer> main = towel.Sprites()->MainSprite();
    looks.onGround = main->sprite;
    looks.onDrag = Sprite::Create(main->sprite->texture, {0, 0, 120, 120}, {60, 0});
    looks.inSocket = Sprite::Create(main->sprite->texture, {0, 0, 100, 200}, {50, 0});
    looks.sockets = {{"Toys\\Rail"}}, looks.noStackInGivenSockets = true;
    towel.SetActive(true);
    Press({25, 1.5f});
    Move({25, 1.5f}, {25, 2});
    EXPECT_EQ(main->sprite, looks.onDrag);
    Move({25, 2}, {28, 5});
    Lift({28, 5});
    EXPECT_EQ(main->sprite, looks.inSocket);
    EXPECT_NEAR(towel.Physics()->DraggableCollider()->Bounds().Size().y, 2, 0.01f);
    EXPECT_FALSE(stackable.canStack);
    Carry({28, 5}, {25, 1.5f});
    EXPECT_EQ(main->sprite, looks.onGround);
    EXPECT_TRUE(stackable.canStack);
}

TEST_F(CarriedProps, PickingUpRestartsTheWaitForRemoval) {
    ZDDraggableObject& toy = Toy();
    toy.Owner().Add<ZDEDraggableAutoDestroy>().destroyDelay = 3;
    toy.SetActive(true);
    Heard gone(toy.OnDestroyEvent);
    Carry({25, 1.5f}, {27, 1.5f});  // each ends with two seconds of lying there
    Carry({27, 1.5f}, {29, 1.5f});
    EXPECT_EQ(gone.count, 0);
    Step(65);
    EXPECT_EQ(gone.count, 1);
}

TEST_F(CarriedProps, AForgottenThingGoesOnWaitingAfterALoad) {
    ZDDraggableObject& toy = Toy();
    toy.Owner().Add<ZDEDraggableAutoDestroy>().destroyDelay = 4;
    toy.SetActive(true);
    Carry({25, 1.5f}, {27, 1.5f});  // two seconds of lying there
    ZDSharing::Instance().onBeforeSave.Raise();
    SceneObject& restored = Copy(toy.Owner(), toy.WorldPosition3(), Vec3{});
    Heard gone(restored.Get<ZDDraggableObject>()->OnDestroyEvent);
    Step(60);
    EXPECT_EQ(gone.count, 0);
    Step(70);
    EXPECT_EQ(gone.count, 1);
}

TEST_F(CarriedProps, BallSoundsDifferentInTheNet) {
    SceneObject& net = Surface("Net", PhysicsLayer::Net);
    net.Add<EdgeCollider>().SetPoints({{24, 0.9f}, {26, 0.9f}});
    net.SetActive(true);
    ZDDraggableObject& ball = Toy();
    auto& sound = ball.Owner().Add<ZDEOnGroundSound>();
    sound.ballInNet = TestClip("net"), sound.ballHittingGround = TestClip("ground");
    ball.SetActive(true);
    ball.Physics()->SetKinematic(false);
    Step(10);
    EXPECT_GT(VoicesOf("net"), 0);
    EXPECT_EQ(VoicesOf("ground"), 0);
    net.SetActive(false);
    Step(30);
    EXPECT_GT(VoicesOf("ground"), 0);
}
