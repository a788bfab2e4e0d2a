#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "game/behaviours/doors/ZDEDoor.h"
#include "game/behaviours/doors/ZDEFixEdgeColliderBehindDoor.h"
#include "game/behaviours/doors/ZDEOnDoorOpens.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "game/behaviours/frames/ZDEObjectAnimation.h"
#include "game/behaviours/frames/ZDEPlaySoundWithClickObjectAnimation.h"
#include "game/behaviours/frames/ZDESpriteAnimation.h"
#include "game/behaviours/switches/ZDEClick.h"
#include "game/behaviours/switches/ZDEDisableUntilGameStarts.h"
#include "game/behaviours/switches/ZDEEnableRandomObject.h"
#include "game/behaviours/switches/ZDEForceClick.h"
#include "game/behaviours/switches/ZDEToggleAnimation.h"
#include "game/core/objects/ZDClickableObject.h"
#include "tests/game/Heard.h"
#include "tests/game/Playroom.h"

/// Frame animations, doors and switches.
class TapProps : public Playroom {
protected:
    Complaints complaints;
    int32_t lastID = 9000;

    void TearDown() override {
        EXPECT_EQ(complaints.text, "");
        Playroom::TearDown();
    }

    template <class T> T& Prop() {
        SceneObject& object = Asleep("Prop");
        object.Add<ZDIdentifier>().ID = ++lastID;
        object.Add<ZDClickableObject>();
        return object.Add<T>();
    }
    template <class T> T& Frames() {
        T& animation = Prop<T>();
        for (int i = 0; i < 4; ++i) animation.objects.push_back(&SceneObject::Create("Frame", &animation.Owner()));
        return animation;
    }
    static void Begin(std::initializer_list<Component*> props) {
        for (Component* prop : props) prop->Owner().SetActive(true);
        Step();
    }
    static void Tap(Component& prop) {
        prop.Owner().Get<ZDClickableObject>()->SimulatePointerDown({});
        prop.Owner().Get<ZDClickableObject>()->SimulatePointerUp({});
    }
    /// What is shown now and after each further tenth of a second; "!" where the end of a forward run is reported.
    template <class T> static std::string Watch(T& animation, int steps) {
        Heard ends(animation.onEndAnimReached);
        std::string seen;
        for (int step = 0; step < steps; ++step) {
            if (step) Step(6);
            if (std::exchange(ends.count, 0)) seen += "!";
            for (size_t i = 0; i < animation.objects.size(); ++i)
                if (animation.objects[i] && animation.objects[i]->IsActive()) seen += std::to_string(i);
        }
        return seen;
    }
};

TEST_F(TapProps, FramesKeepTheirRhythm) {
    struct Case {
        bool loop, circular;
        float pause;
        const char *pressed, *byCode;
    } cases[] = {{false, false, 0, "0123!333333", "0123!333333"},
                 {true, false, 0.2f, "0123!333321", "0123!321001"},
                 {true, true, 0, "0123!0123!01", "0123!0123!01"},
                 {true, true, 0.2f, "0123!330123", "0123!0123!01"}};
    for (const Case& each : cases) {
        auto& pressed = Frames<ZDEClickObjectAnimation>();
        auto& byCode = Frames<ZDEObjectAnimation>();
        pressed.loop = byCode.loop = each.loop;
        pressed.circularPlay = byCode.circularPlay = each.circular;
        pressed.endLoopDelay = each.pause;
        Begin({&pressed, &byCode});
        Tap(pressed);
        EXPECT_EQ(Watch(pressed, 10), each.pressed);
        byCode.PlayTheAnimation();
        EXPECT_EQ(Watch(byCode, 10), each.byCode);
    }
}

TEST_F(TapProps, DrawerOpensAndClosesWithItsTwinAndSounds) {
    auto &drawer = Frames<ZDEClickObjectAnimation>(), &twin = Frames<ZDEClickObjectAnimation>();
    drawer.twins = {RComponent(), RComponent(&twin)};
    twin.twins = {RComponent(&drawer)};
    drawer.endSound = TestClip("bump");
    drawer.Owner().Add<ZDEPlaySoundWithClickObjectAnimation>().dancingSound = TestClip("roll");
    Begin({&drawer, &twin});
    Heard shut(drawer.onStartAnimReached);
    Tap(drawer);
    Step(6);
    Tap(drawer);  // changes nothing
    EXPECT_EQ(VoicesOf("roll"), 1);
    EXPECT_EQ(Watch(twin, 4), "123!3");
    EXPECT_EQ(VoicesOf("bump"), 1);
    EXPECT_EQ(VoicesOf("roll"), 0);
    Tap(drawer);
    EXPECT_EQ(Watch(drawer, 5), "32100");
    EXPECT_EQ(shut.count, 1);
    EXPECT_TRUE(drawer.isInOriginalState());
}

TEST_F(TapProps, StopAndResetInTheMiddle) {
    auto& toy = Frames<ZDEClickObjectAnimation>();
    toy.stopIfLooping = true;
    Begin({&toy});
    Tap(toy);
    Step(18);  // the last frame, its end not yet reported
    toy.ResetAnimation(true);
    EXPECT_EQ(Watch(toy, 4), "0012");
    Tap(toy);
    EXPECT_EQ(Watch(toy, 3), "222");
    Tap(toy);
    EXPECT_EQ(Watch(toy, 2), "01");
}

TEST_F(TapProps, RestoredFramesGoOnFromAnyIndex) {
    struct Case {
        int index;
        bool inverse;
        const char* seen;
    } cases[] = {{2, false, "223!3"}, {99, false, "33!33"}, {-7, false, "0012"}, {99, true, "3321"}};
    for (const Case& each : cases) {
        auto& drawer = Frames<ZDEClickObjectAnimation>();
        Begin({&drawer});
        drawer.index = each.index, drawer.inverse = each.inverse, drawer.isPlaying = true;
        drawer.LoadedStaticData();
        EXPECT_EQ(Watch(drawer, 4), each.seen);
    }
}

TEST_F(TapProps, MissingPartsAreSkipped) {
    auto& empty = Prop<ZDEClickObjectAnimation>();
    auto& holes = Frames<ZDEObjectAnimation>();
    auto& sprites = Prop<ZDESpriteAnimation>();
    auto& door = Prop<ZDEDoor>();
    auto& toggle = Prop<ZDEToggleAnimation>();
    auto& lamp = Prop<ZDEClick>();
    auto& random = Prop<ZDEEnableRandomObject>();
    auto& push = Prop<ZDEForceClick>();
    holes.objects[1] = nullptr;
    empty.loop = holes.playFromStart = sprites.playFromStart = true;
    std::initializer_list<Component*> all{&empty, &holes, &sprites, &door, &toggle, &lamp, &random, &push};
    Begin(all);
    for (Component* prop : all) Tap(*prop);
    door.ResetCollider();
    Step(60);
    EXPECT_FALSE(empty.isPlaying || holes.isPlaying || sprites.isPlaying);
    EXPECT_TRUE(door.open && lamp.isOn && !toggle.closed);
    EXPECT_EQ(complaints.Take(), "Please assign the object's array\nZDEForceClick: Prop has no 2D rigid body\n");
}

TEST_F(TapProps, SpritesComeOneStepLateAndResumeAfterALoad) {
    auto& animation = Prop<ZDESpriteAnimation>();
    animation.spriteRenderer = &animation.Owner().Add<SpriteRenderer>();
    for (int i = 0; i < 3; ++i) animation.sprites.push_back(Sprite::Create(nullptr, {0, 0, 1, 1}, {}));
    animation.isPlaying = true;
    Heard ends(animation.onEndAnim);
    Begin({&animation});
    EXPECT_FALSE(animation.spriteRenderer->sprite);
    for (const Ref<Sprite>& sprite : animation.sprites) {
        EXPECT_EQ(ends.count, 0);
        Step(6);
        EXPECT_EQ(animation.spriteRenderer->sprite, sprite);
    }
    EXPECT_EQ(ends.count, 1);
    EXPECT_TRUE(animation.inverse && animation.index == 2 && !animation.isPlaying);
}

TEST_F(TapProps, DoorCountsTapsAndOpensWhatIsBehind) {
    auto& door = Prop<ZDEDoor>();
    door.clickNum = 3;
    door.Owner().Add<Animator>().controller = Assets::Load<Asset>("TapDoorMoves");
    SceneObject::Create("Hinge", &door.Owner()), SceneObject::Create("Inside", &door.Owner());
    auto& behind = Prop<ZDEOnDoorOpens>();
    behind.door = RComponent(&door);
    auto& space = behind.Owner().Add<BoxCollider>();
    space.SetEnabled(false);
    Begin({&door, &behind});
    Step(30);
    Tap(door), Tap(door);
    EXPECT_FALSE(door.isOpen());
    Tap(door);
    Step(5);
    Tap(door);  // it still swings
    EXPECT_TRUE(door.isOpen() && space.IsEnabled());
    Step(30);
    door.isControlled = true;
    Tap(door);
    EXPECT_TRUE(door.isOpen());
    door.isControlled = false;
    Tap(door);
    EXPECT_FALSE(door.isOpen() || space.IsEnabled());
}

TEST_F(TapProps, DoorsThatNameEachOtherMoveOnce) {
    auto &left = Prop<ZDEDoor>(), &right = Prop<ZDEDoor>();
    left.openWhenThis = &right, right.openWhenThis = &left;
    Begin({&left, &right});
    Tap(left);
    EXPECT_TRUE(left.open && right.open);
}

TEST_F(TapProps, PairMovesOneLeafOrBoth) {
    for (bool both : {false, true}) {
        auto &pair = Prop<ZDEDoor>(), &left = Prop<ZDEDoor>(), &right = Prop<ZDEDoor>();
        for (ZDEDoor* leaf : {&left, &right}) leaf->Place().SetParent(&pair.Place()), leaf->isControlled = true;
        pair.door1 = &left, pair.door2 = &right, pair.doubleOpen = both;
        Begin({&pair, &left, &right});
        Tap(right);
        Ref<ZDEDoor> restored = Copy(pair.Owner(), root).Get<ZDEDoor>();
        Step();
        EXPECT_TRUE(restored->door2->open);
        EXPECT_EQ(restored->door1->open, both);
    }
}

TEST_F(TapProps, BoardBehindADoorFreezesWhatLands) {
    Shelf("Board", 22, 28, 4).Add<ZDEFixEdgeColliderBehindDoor>();
    ZDDraggableObject& jar = Thing("Jar", 25, 5);
    jar.BeginDrop();
    Step(90);
    EXPECT_TRUE(jar.Physics()->Kinematic());
    EXPECT_NEAR(jar.WorldPositionY(), 4, 0.1f);
}

TEST_F(TapProps, SwitchLoopsUntilSwitchedOff) {
    auto& radio = Prop<ZDEClick>();
    radio.onSound = TestClip("tune"), radio.isLoop = true;
    Begin({&radio});
    Tap(radio);
    Step(90);
    EXPECT_EQ(VoicesOf("tune"), 1);
    Tap(radio);
    EXPECT_EQ(VoicesOf("tune"), 0);
}

TEST_F(TapProps, PressPushes) {
    auto& ball = Prop<ZDEForceClick>();
    ball.Owner().Add<Body>();
    ball.force = {3, 0};
    Begin({&ball});
    Tap(ball);
    EXPECT_EQ(ball.Rigid()->Velocity().x, 3);
}

TEST_F(TapProps, ExactlyOneRandomChildIsInSight) {
    auto& box = Prop<ZDEEnableRandomObject>();
    for (int i = 0; i < 3; ++i) SceneObject::Create("Toy", &box.Owner());
    box.enableChild = RComponent(&box.Place());
    Begin({&box});
    int seen = 0;
    for (int i = 0; i < 40; ++i) {
        Tap(box);
        EXPECT_EQ(std::ranges::count_if(box.Place().Children(), [](auto* toy) { return toy->Position().y == 0; }), 1);
        seen |= 1 << box.EnableChild();
    }
    EXPECT_EQ(seen, 7);
}

TEST_F(TapProps, TargetsWaitForTheGame) {
    auto& gate = Prop<ZDEDisableUntilGameStarts>();
    SceneObject& target = SceneObject::Create("Target", root);
    gate.targets = {nullptr, &target};
    game->GameStarted = false;
    Begin({&gate});
    Step(10);
    game->GameStarted = true;
    Step();
    EXPECT_FALSE(target.IsActive());
    Step();
    EXPECT_TRUE(target.IsActive());
}
