#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "game/behaviours/tools/ZDEForwardDraggableEvents.h"
#include "game/behaviours/tools/ZDELookTo.h"
#include "game/behaviours/tools/ZDEOnDragRotate.h"
#include "game/behaviours/tools/ZDEOnOverHeadFlippingObjects.h"
#include "game/characters/rules/ZDESceneObjectDetector.h"
#include "game/core/objects/ZDTurn.h"
#include "tests/game/Heard.h"
#include "tests/game/behaviours/FurnishedRoom.h"

/// Tools that work on what they are held over.
class HeldTools : public FurnishedRoom {
protected:
    // Any type that the ball has a tag for, but no hand: what works there isn't meant for the hand itself.
    static inline const SensitiveType Head{"Living\\ToyChest"};

    template <class T> static Ref<ZDDraggableObject> Tool(const std::function<void(T&)>& fill) {
        return Furnish("LivingBall", "Tool", {62, 1}, [&](SceneObject& object) { fill(object.Add<T>()); });
    }
    static Ref<ZDSocket> MakeHead() { return Socket("Head", Head.name.c_str(), {56, 5}); }
    static Ref<AudioClip> Boing() { return Assets::Load<AudioClip>("boing"); }
    static float Tilt(const ZDBehaviour& thing) { return ShortestTurn(0, thing.LocalRotation()); }

    /// The lowest and the highest angle in two seconds.
    static Vec2 Swing(const ZDBehaviour& thing) {
        Vec2 ends{180, -180};
        for (int frame = 0; frame < 120; ++frame, Step())
            ends = {std::min(ends.x, Tilt(thing)), std::max(ends.y, Tilt(thing))};
        return ends;
    }
};

TEST_F(HeldTools, ABrushSwingsOverAndInItsSocketAndNowhereElse) {
    Ref<ZDSocket> head = MakeHead();
    Ref<ZDDraggableObject> brush = Tool<ZDEOnDragRotate>([](ZDEOnDragRotate& tool) {
        tool.angle = 40;
        tool.sockets = {Head};
    });
    HoldAt(*brush, {56, 4.6f});
    EXPECT_EQ(Swing(*brush), (Vec2{-20, 20}));
    MoveTo(*brush, {62, 5});
    EXPECT_EQ(Swing(*brush), Vec2{});

    Touch(FingerAction::Up, MoveTo(*brush, {56, 4.6f}));
    ASSERT_EQ(head->Count(), 1);
    brush->SetActive(false);
    brush->SetActive(true);
    EXPECT_EQ(Swing(*brush), (Vec2{-20, 20}));
    Carry(*brush, {62, 1});
    EXPECT_EQ(Swing(*brush), Vec2{});

    HoldAt(*brush, {56, 4.6f});
    Restart();
    EXPECT_EQ(Swing(*Named("Tool")), Vec2{}) << "saved in the middle of a swing";
}

TEST_F(HeldTools, ASprayAimsWithinItsLimitsAndStraightensAfterwards) {
    Ref<ZDSocket> head = MakeHead();
    Ref<ZDDraggableObject> spray = Tool<ZDELookTo>([](ZDELookTo& tool) {
        tool.socketTag = Head;
        tool.clampRotation = {-60, 30};
        tool.radius = {1, 3};
        tool.animateSpeed = 30;
        tool.sound = Boing();
    });
    struct Case {
        Vec2 at;
        float tilt;
        bool isMirrored, aims;
    };
    HoldAt(*spray, {63, 5});
    for (Case each :
         {Case{{54, 7}, -45, false, true}, Case{{58, 7}, 45, true, true}, Case{{54, 3}, 30, false, true},
          Case{{56.2f, 5}, 0, false, false}, Case{{58, 3}, -30, true, true}, Case{{63, 5}, 0, false, false}}) {
        SCOPED_TRACE(std::to_string(each.at.x) + ", " + std::to_string(each.at.y));
        MoveTo(*spray, each.at);
        EXPECT_NEAR(Tilt(*spray->Sprites()), each.tilt, 1);
        EXPECT_EQ(spray->Sprites()->Scale().x < 0, each.isMirrored);
        EXPECT_EQ(VoicesOf("boing"), each.aims);
    }
    // Back again before it is straight: that slant must not become its rest.
    MoveTo(*spray, {54, 7});
    for (Vec2 at : {Vec2{63, 5}, Vec2{54, 7}}) {
        spray->SetWorldPosition(at);
        ZDDraggableObject::SimulateOnPointerHold(spray, spray, at);
    }
    MoveTo(*spray, {63, 5});
    EXPECT_NEAR(Tilt(*spray->Sprites()), 0, 1);

    MoveTo(*spray, {58, 7});
    DestroyNow(&head->Owner());
    Step(2);
    EXPECT_EQ(VoicesOf("boing"), 0);
}

TEST_F(HeldTools, ADryerStartsOnceForEachVisitAndFacesTheHead) {
    MakeHead();
    Ref<ZDDraggableObject> dryer = Tool<ZDEOnOverHeadFlippingObjects>([](ZDEOnOverHeadFlippingObjects& tool) {
        tool.headSocket.socketTag = Head;
        tool.blowingEffect = &tool.Owner().Add<ParticleSystem>();
        tool.blowingEffect->playOnWake = false;
        tool.sound = Boing();
        tool.soundLoop = true;
    });
    Ref<ZDEOnOverHeadFlippingObjects> tool = dryer->Owner().Get<ZDEOnOverHeadFlippingObjects>();
    Heard started(tool->OnPlayParticleSystem);
    HoldAt(*dryer, {57, 4.6f});
    EXPECT_LT(dryer->Sprites()->Scale().x, 0);
    MoveTo(*dryer, {55, 4.6f});
    EXPECT_GT(dryer->Sprites()->Scale().x, 0);
    EXPECT_EQ(started.count, 1);
    EXPECT_EQ(VoicesOf("boing"), 1);

    MoveTo(*dryer, {62, 5});
    EXPECT_FALSE(tool->blowingEffect->IsPlaying() || VoicesOf("boing") > 0);
    MoveTo(*dryer, {55, 4.6f});
    EXPECT_EQ(started.count, 2);
    ZDSharing::Instance().Save();
    EXPECT_FALSE(tool->blowingEffect->IsPlaying() || VoicesOf("boing") > 0);
}

TEST_F(HeldTools, APadChangesOnlyAfterAWholeIntervalOnADollAndKeepsItsLook) {
    Ref<Sprite> clean = Assets::Load<Sprite>("living-ball"), used = Assets::Load<Sprite>("stage-pillow");
    Vec2 doll = Grip(*Doll("Mia")->DraggableObject());
    Ref<ZDDraggableObject> pad = Tool<ZDESceneObjectDetector>([&](ZDESceneObjectDetector& tool) {
        tool.states = {clean, used};
        tool.layerName = LayerMask::All();
        tool.state = -5;  // as from a damaged save
    });
    pad->socketTags.clear();
    auto look = [] { return Named("Tool")->Owner().Below<SpriteRenderer>()->sprite; };
    HoldAt(*pad, doll);
    Step(20);
    MoveTo(*pad, {62, 6});
    MoveTo(*pad, doll);
    Step(20);
    EXPECT_EQ(look(), clean);
    Step(200);
    EXPECT_EQ(look(), used);
    Restart();
    EXPECT_EQ(look(), Assets::Load<Sprite>("stage-pillow"));
    pad = Named("Tool");
    Ref<SpriteRenderer> picture = pad->Owner().Below<SpriteRenderer>();
    Ref<ZDESceneObjectDetector> tool = pad->Owner().Get<ZDESceneObjectDetector>();
    pad->DestroyMe();
    EXPECT_EQ(picture->sprite->Text(), "living-ball");
    EXPECT_EQ(tool->state, 0);
}

TEST_F(HeldTools, AHolderPassesItsEventsToWhatItHoldsJustNow) {
    MakeHead();
    Ref<ZDSocket> pocket = Socket("Pocket", Head.name.c_str(), {62, 4});
    Ref<ZDDraggableObject> holder = Tool<ZDEForwardDraggableEvents>(
        [&](ZDEForwardDraggableEvents& tool) { pocket->Place().SetParent(&tool.Place()); });
    Ref<ZDDraggableObject> thing = Furnish("LivingBall", "Thing", {50, 1});
    Heard flew(thing->OnAir);
    ZDDraggableObject::SimulateOnAir(holder, holder);
    ASSERT_TRUE(pocket->Receive(thing));
    EXPECT_EQ(flew.count, 0);

    auto& brush = thing->Owner().Add<ZDEOnDragRotate>();
    brush.angle = 40;
    brush.sockets = {Head};
    HoldAt(*holder, {56, 4.6f});
    Vec2 ends = Swing(*thing);
    EXPECT_EQ(ends.y - ends.x, 40);
    MoveTo(*holder, {62, 3});
    ends = Swing(*thing);
    EXPECT_EQ(ends.x, ends.y);
}
