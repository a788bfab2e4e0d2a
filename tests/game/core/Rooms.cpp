#include "engine/device/Device.h"
#include "game/core/objects/PaintedSpot.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/world/ZDRoomNavigator.h"
#include "game/kit/TapLock.h"
#include "tests/game/Playroom.h"

class Rooms : public Playroom {
protected:
    Ref<ZDCameraManager> cameras;
    struct Diary : Tracked {
        std::string text;
        void Changed(RoomInformations* room) { text += "to " + room->RoomName + " "; }
        void After(RoomInformations*) { text += "there "; }
        void Down(Object*, Vec2) { text += "down "; }
        void Up(Object*, Vec2) { text += "up "; }
        void Drag(Object*, Vec2) { text += "drag "; }
    };
    Diary diary;

    float X() { return cameras->CameraTransform().WorldPosition().x; }
    void SetUp() override {
        Playroom::SetUp();
        cameras = ZDCameraManager::Instance();
        cameras->onRoomChanged.Add(&diary, &Diary::Changed);
        cameras->onRoomAfterChanged.Add(&diary, &Diary::After);
    }
    template <class T> T& Button(Vec2 at) {
        SceneObject& object = Asleep("Button");
        object.SetLayer(PhysicsLayer::L_INTERACTIVE);
        object.Place().SetPosition({at, 0});
        auto& box = object.Add<BoxCollider>();
        box.SetSize({1, 1});
        box.SetTrigger(true);
        return object.Add<T>();
    }
};

TEST_F(Rooms, SlideAndGlide) {
    float start = X();
    Press({36, 6});
    for (int i = 1; i <= 10; ++i)
        Fingers::Feed({0, FingerAction::Move, OnScreen({36, 6}) - Vec2{20.f * static_cast<float>(i), 0}}), Step();
    float slid = X();
    EXPECT_GT(slid, start + 1);
    Fingers::Feed({0, FingerAction::Up, OnScreen({36, 6}) - Vec2{200, 0}}), Step(5);
    EXPECT_GT(X(), slid) << "it glides on";
    Step(200);
    float rest = X();
    Step(20);
    EXPECT_EQ(X(), rest);
    cameras->SetCameraXPosition(999), Step(60);
    EXPECT_NEAR(X(), 60 - cameras->HalfCameraWidth(), 0.01f) << "the room ends here";
}

// A child holds the tablet, and one thumb rests on the screen: on the wall, or on a lamp that is painted there.
TEST_F(Rooms, SlideBesideAThumbThatRests) {
    Button<ZDClickableObject>({24, 8}).Owner().SetActive(true);
    Step(5);
    for (float thumb : {22.f, 24.f}) {
        cameras->GoToRoom(*cameras->CurrentRoom(), 0, 0);
        float start = X();
        Vec2 resting = OnScreen({thumb, 8}) + Vec2{9, 0}, sliding = OnScreen({36, 6});
        Press({thumb, 8}, 1);
        Fingers::Feed({1, FingerAction::Move, resting}), Step(20);  // it rolls while it lands
        Press({36, 6}, 0);
        for (int i = 1; i <= 10; ++i) {
            Fingers::Feed({0, FingerAction::Move, sliding - Vec2{20.f * static_cast<float>(i), 0}});
            Fingers::Feed({1, FingerAction::Move, resting + Vec2{static_cast<float>(i % 2), 0}});
            Step();
        }
        EXPECT_GT(X(), start + 1) << thumb;
        Fingers::CancelAll(), Step(200);
    }
}

TEST_F(Rooms, TakeATapBesideASmallSwitch) {
    float& dpi = Device::Current().dpi;
    const float usual = std::exchange(dpi, 500.f);  // 7 mm are 1.3 units
    auto& lamp = Button<ZDClickableObject>({30, 6});
    lamp.Owner().Get<BoxCollider>()->SetSize({0.4f, 0.4f});
    lamp.OnPointerDown.Add(&diary, &Diary::Down);
    lamp.Owner().SetActive(true);
    Button<ZDClickableObject>({30.9f, 6}).Owner().SetActive(true);
    Step(5);
    auto tap = [&](Vec2 at) {
        Press(at), Lift(at);
        return std::exchange(diary.text, "");
    };
    diary.text.clear();
    EXPECT_EQ(tap({29.5f, 6}), "down ");
    EXPECT_EQ(tap({29.2f, 6}), "");
    EXPECT_EQ(tap({30.45f, 6}), "") << "another one is hit";

    const float start = X();
    Press({29.5f, 6}), Move({29.5f, 6}, {26, 6}), Lift({26, 6});
    EXPECT_EQ(diary.text, "");
    EXPECT_GT(X(), start) << "a finger beside it slides the room";
    dpi = 0;
    EXPECT_EQ(tap({29.5f, 6}), "");
    dpi = 500;

    // Meanwhile the view has glided on, or shows another place altogether.
    for (const auto& [view, heard] : {std::pair{Vec2{30, 7}, "down "}, {Vec2{50, 5}, ""}}) {
        ZDCameraBounds::Instance()->SetWorldPosition({30, 5});
        const Vec2 finger = OnScreen({29.5f, 6});
        Fingers::Feed({0, FingerAction::Down, finger}), Step();
        ZDCameraBounds::Instance()->SetWorldPosition(view);
        Fingers::Feed({0, FingerAction::Up, finger}), Step();
        EXPECT_EQ(std::exchange(diary.text, ""), heard);
    }
    dpi = usual;
}

TEST_F(Rooms, ScrollAtTheEdgeForWhatIsHeld) {
    Thing("Ball", 30, 0.5f);
    float edge = 20 + 2 * cameras->HalfCameraWidth() - 0.3f;
    Thing("Cube", edge, 0.5f);
    Step(5);
    cameras->scrollSpeed = 2;
    float start = X();
    Press({edge, 1}), Step(10), Lift({edge, 1});
    EXPECT_EQ(X(), start) << "a tap is no hold";
    Press({30, 1}), Step(18), Move({30, 1}, {edge, 4}), Step(60);
    EXPECT_GT(X(), start + 1);
    Lift({30, 4});
}

TEST_F(Rooms, AMouseAloneLeavesTheRoomAtTheEdge) {
    ZDDraggableObject& ball = Thing("Ball", 30, 0.5f);
    Step(5);
    game->SetEnabled(false);  // it would route all fingers
    auto move = [&](FingerAction action, Vec2 pixels) {
        Fingers::Feed({Fingers::Mouse, action, pixels});
        Step();
        cameras->PointerInput();
        cameras->HandleScrollAndSlide(false);
    };
    const float start = X();
    const Vec2 edge = OnScreen({20 + 2 * cameras->HalfCameraWidth() - 0.3f, 4});
    move(FingerAction::Down, OnScreen({30, 1}));
    for (int i = 0; i < 60; ++i) move(FingerAction::Move, edge + Vec2{0, static_cast<float>(i % 2)});
    EXPECT_TRUE(ball.isMoving);
    EXPECT_EQ(X(), start);
    move(FingerAction::Up, edge);
    EXPECT_FALSE(ball.isMoving);

    const Vec2 wall = OnScreen({36, 6});
    move(FingerAction::Down, wall);
    for (int i = 1; i <= 10; ++i) move(FingerAction::Move, wall - Vec2{20.f * static_cast<float>(i), 0});
    EXPECT_GT(X(), start + 1);
    move(FingerAction::Up, wall - Vec2{200, 0});
    EXPECT_TRUE(cameras->InputsWithoutObjects().empty());
}

// A house that is painted on the street, or a door. A finger that slides the room on it may well end at the edge.
TEST_F(Rooms, NoScrollAtTheEdgeForASlide) {
    cameras->scrollSpeed = 2;
    for (bool isPainted : {true, false}) {
        cameras->GoToRoom("Play", 0.5f, 0), Step(60);
        float start = X();
        Vec2 at{start, 5}, from = OnScreen(at);
        auto& house = isPainted ? Button<PaintedSpot>(at) : Button<ZDClickableObject>(at);
        house.SetActive(true);
        Step(2);
        Press(at), Step(20);
        for (int i = 1; i <= 10; ++i)
            Fingers::Feed({0, FingerAction::Move, {from.x * (1 - 0.099f * static_cast<float>(i)), from.y}}), Step();
        float slid = X();
        EXPECT_GT(slid, start + 1) << isPainted;
        Step(30);
        EXPECT_GE(X(), slid) << isPainted;
        Fingers::Feed({0, FingerAction::Up, {from.x * 0.01f, from.y}}), Step();
        DestroyNow(&house.Owner());
    }
}

TEST_F(Rooms, ChangeInOrder) {
    struct Case {
        const char* room;
        float place, delay;
        const char* told;
    };
    for (const Case& each : {Case{"Start", 0.5f, 0, "to Start there "},
                             {"Start", -0.1f, 0, ""},
                             {"Start", 0, 0, "to Start there "},
                             {"Play", 1, 0.2f, "to Play there "},
                             {"Play", 0, 0.2f, ""},
                             {"Nowhere", 0, 0, ""}}) {
        EXPECT_EQ(cameras->GoToRoom(each.room, each.place, each.delay), std::string(each.room) != "Nowhere");
        if (each.delay > 0) {
            EXPECT_EQ(diary.text, "");
        }
        Step(20);
        EXPECT_EQ(diary.text, each.told) << each.room;
        diary.text.clear();
    }
    cameras->GoToRoom("Start", 0, 1), cameras->GoToRoom("Play", 0, 0), Step(80);
    EXPECT_EQ(cameras->CurrentRoom()->RoomName, "Play") << "the later change counts";
}

TEST_F(Rooms, ArrowsLeadOn) {
    auto& arrow = Button<ZDRoomNavigator>({30, 5});
    arrow.actAsBackground = false;
    arrow.goToRoom.RoomName = "Start";
    arrow.keepRelativeCameraPosition = true;
    arrow.SetActive(true);
    Ref<ZDDraggableObject> ball = &Thing("Ball", 25, 0.5f);
    Step(5);
    cameras->GoToRoom("Play", 0.5f, 0);
    cameras->GoToRoom("Play", 0, 0);
    diary.text.clear();
    Press({30, 5}), Lift({30, 5}), Step(5);
    EXPECT_EQ(diary.text, "");
    Step(15);
    EXPECT_EQ(diary.text, "to Start there ");

    cameras->GoToRoom("Play", 0, 0), Step(150), diary.text.clear();
    Press({25, 1}), Step(18), Move({25, 1}, {30, 5}), Step(50);
    EXPECT_EQ(diary.text, "");
    Step(20);
    EXPECT_EQ(diary.text, "to Start there ") << "a thing held over it for a second changes the room";
    Lift({10, 5}), Step(200);
    EXPECT_FALSE(ball->isMoving);
    EXPECT_LT(ball->WorldPositionX(), 20) << "it came along";
    EXPECT_LT(ball->WorldPositionY(), 2.1f);
}

// Quick grasps at somebody who stands before a door are no stay there.
TEST_F(Rooms, TheTimeOverADoorBeginsAnewWithEachGrasp) {
    auto& door = Button<ZDRoomNavigator>({30, 1});
    door.goToRoom.RoomName = "Start";
    door.SetActive(true);
    Thing("Ball", 30, 0.5f);
    Step(60), diary.text.clear();
    for (int grasp = 0; grasp < 10; ++grasp) Press({30, 1}), Step(12), Lift({30, 1}), Step(20);
    EXPECT_EQ(diary.text, "");
}

// Most things to tap are part of the background: a finger may start to slide the room on them.
TEST_F(Rooms, TellTapsFromSlides) {
    struct Case {
        const char* what;
        bool background;
        int held;
        float movedAfterwards;
        const char* told;
        bool isBusy = false;  // meanwhile, with a show that another finger has set off
    };
    for (const Case& each : {Case{"tap", true, 6, 0, "down up "},
                             {"rests", true, 30, 0, "down up "},
                             {"creeps", true, 12, 0.004f, "down up "},
                             {"slips", true, 12, 0.4f, "down up "},
                             {"rests, then slips", true, 30, 0.4f, "down up "},
                             {"slides", true, 12, 0.5f, ""},
                             {"rests, then slides", true, 30, 0.5f, "down up "},
                             {"creeps too late", true, 12, 0.004f, "", true},
                             {"button", false, 30, 0, "down up "}}) {
        auto& button = Button<ZDClickableObject>({30, 5});
        button.actAsBackground = each.background;
        button.OnPointerDown.Add(&diary, &Diary::Down);
        button.OnPointerUp.Add(&diary, &Diary::Up);
        button.SetActive(true);
        Step(2);
        diary.text.clear();
        Press({30, 5}), Step(each.held);
        Kit::TapLock show;
        if (each.isBusy) show = Kit::TapLock(button.Owner());
        Vec2 end{30 + each.movedAfterwards, 5};
        if (each.movedAfterwards > 0) Fingers::Feed({0, FingerAction::Move, end, true}), Step(10);
        show = {};
        Step();
        Lift(end);
        EXPECT_EQ(diary.text, each.told) << each.what;
        DestroyNow(&button.Owner());
        cameras->GoToRoom("Play", 0, 0);
    }
}

// Wherever it begins and however long it rests there first, a swipe slides the room as far as the finger goes. The room
// catches up with the way that the finger made before, and does not hop.
TEST_F(Rooms, SlideAllTheWayFromAButton) {
    auto& button = Button<ZDClickableObject>({30, 5});
    button.OnPointerDown.Add(&diary, &Diary::Down);
    button.SetActive(true);
    Step(2);
    for (int rest : {0, 9, 60})
        for (float perFrame : {0.1f, 0.7f}) {
            cameras->GoToRoom("Play", 0, 0);
            Step(60);
            diary.text.clear();
            const float start = X();
            const Vec2 finger = OnScreen({30, 5}), way = OnScreen({30 - perFrame, 5}) - finger;
            Press({30, 5}), Step(rest);
            for (int i = 1; i <= 7; ++i) {
                const float before = X();
                Fingers::Feed({0, FingerAction::Move, finger + way * static_cast<float>(i)}), Step();
                EXPECT_LT(X() - before, perFrame + 0.15f) << rest;
            }
            Step(7);
            EXPECT_NEAR(X(), start + 7 * perFrame, 0.01f) << rest;
            Fingers::Feed({0, FingerAction::Up, finger + way * 7}), Step();
            EXPECT_EQ(diary.text, rest == 60 ? "down " : "") << rest;
        }
}

// Small children tap with two fingers. A lamp that was lit and put out in one frame would look broken.
TEST_F(Rooms, ATapWithTwoFingersIsOne) {
    for (bool background : {true, false}) {
        auto& button = Button<ZDClickableObject>({30, 5});
        button.actAsBackground = background;
        button.OnPointerDown.Add(&diary, &Diary::Down);
        button.OnPointerUp.Add(&diary, &Diary::Up);
        button.SetActive(true);
        Step(2);
        for (int tap = 0; tap < 2; ++tap) {
            diary.text.clear();
            for (int finger : {0, 1}) Press({30, 5}, finger);
            Step(3);
            for (int finger : {0, 1}) Lift({30, 5}, finger);
            EXPECT_EQ(diary.text, "down up ") << background;
        }
        DestroyNow(&button.Owner());
    }
}

// Two fingers that slide the room may both have begun on a wardrobe, and are lifted in one frame.
TEST_F(Rooms, ASlideWithTwoFingersIsNoTap) {
    auto& button = Button<ZDClickableObject>({30, 5});
    button.OnPointerDown.Add(&diary, &Diary::Down);
    button.SetActive(true);
    Step(2);
    diary.text.clear();
    for (int finger : {0, 1}) Press({30, 5}, finger), Step(9);
    Step(9);
    for (int finger : {0, 1}) Fingers::Feed({finger, FingerAction::Move, {31, 5}, true});
    Step(5);
    for (int finger : {0, 1}) Fingers::Feed({finger, FingerAction::Up, {31, 5}, true});
    Step();
    EXPECT_EQ(diary.text, "");
    for (int finger : {0, 1}) Press({30, 5}, finger), Step(3), Lift({30, 5}, finger);
    EXPECT_EQ(diary.text, "down down ");
}

// A thumb holds the tablet by the fridge's door. Each tap beside it is heard, and each press has its lift.
TEST_F(Rooms, TapsCountBesideAThumbThatRests) {
    for (bool background : {true, false}) {
        auto& button = Button<ZDClickableObject>({30, 5});
        button.actAsBackground = background;
        button.OnPointerDown.Add(&diary, &Diary::Down);
        button.OnPointerUp.Add(&diary, &Diary::Up);
        button.SetActive(true);
        Step(2);
        diary.text.clear();
        Press({30, 5}, 1), Step(60);
        for (int tap = 0; tap < 2; ++tap) Press({30, 5}), Step(3), Lift({30, 5});
        EXPECT_EQ(diary.text, "down up down up down ") << background;
        Lift({30, 5}, 1);
        EXPECT_EQ(diary.text, "down up down up down up ") << background;
        DestroyNow(&button.Owner());
    }
}

TEST_F(Rooms, TwoChildrenEachTapALampWithTwoFingers) {
    for (float x : {26.f, 30.f}) {
        auto& lamp = Button<ZDClickableObject>({x, 5});
        lamp.OnPointerDown.Add(&diary, &Diary::Down);
        lamp.SetActive(true);
    }
    Step(2);
    diary.text.clear();
    for (int finger = 0; finger < 4; ++finger) Press({finger % 2 ? 26.f : 30.f, 5}, finger);
    for (int finger = 0; finger < 4; ++finger) Lift({finger % 2 ? 26.f : 30.f, 5}, finger);
    EXPECT_EQ(diary.text, "down down ");
}

// The pad of a flying toy hangs in the corner of the screen. Pressed there, it must not move the room under the toy.
TEST_F(Rooms, APadAtTheEdgeLeavesTheRoomWhereItIs) {
    cameras->scrollSpeed = 2;
    Vec2 at{X() + cameras->HalfCameraWidth() - 0.4f, 2};
    auto& pad = Button<ZDClickableObject>(at);
    pad.actAsBackground = false;
    pad.Place().SetParent(&cameras->CameraTransform());
    pad.SetActive(true);
    Step(2);
    float start = X();
    Press(at), Step(30);
    Fingers::Feed({0, FingerAction::Move, OnScreen(at) - Vec2{0, 100}}), Step(60);  // on to the next button
    EXPECT_EQ(X(), start);
    Fingers::CancelAll(), Step();
}

// One finger rests on it and another one taps it. The first tap after that counts like any other.
TEST_F(Rooms, AButtonForgetsAFingerThatRested) {
    auto& button = Button<ZDClickableObject>({30, 5});
    button.OnPointerDown.Add(&diary, &Diary::Down);
    button.OnPointerUp.Add(&diary, &Diary::Up);
    button.SetActive(true);
    for (int first : {0, 1}) {
        Press({30, 5}, 1), Step(20);
        Press({30, 5}, 0), Step(3);
        Lift({30, 5}, first), Step(3), Lift({30, 5}, 1 - first), Step(3);
        diary.text.clear();
        Press({30, 5}), Step(3), Lift({30, 5});
        EXPECT_EQ(diary.text, "down up ") << first;
    }
}

// A door, say, that is put away while a finger rests on it. Nobody tells it of the lift.
TEST_F(Rooms, AButtonThatCameBackAnswersEachTap) {
    auto& button = Button<ZDClickableObject>({30, 5});
    button.OnPointerDown.Add(&diary, &Diary::Down);
    button.OnPointerUp.Add(&diary, &Diary::Up);
    button.SetActive(true);
    Step(2);
    Press({30, 5}), Step(20);
    button.SetActive(false), Step(2), button.SetActive(true);
    Lift({30, 5});
    diary.text.clear();
    for (int tap = 0; tap < 2; ++tap) Press({30, 5}), Step(3), Lift({30, 5});
    EXPECT_EQ(diary.text, "down up down up ");
}

TEST_F(Rooms, ANarrowOneEnteredDuringAShakeFillsTheView) {
    ZDGeneralGameManager::Instance()->rooms[0].rightLimit = 12;
    ZDCameraBounds::Instance()->Shake();
    Step(3);
    cameras->GoToRoom("Start", 0.5f, 0);
    Step(30);
    EXPECT_NEAR(cameras->GameCamera().ViewportToWorld({0, 0}).x, 0, 0.01f);
    EXPECT_NEAR(cameras->GameCamera().ViewportToWorld({1, 0}).x, 12, 0.01f);
}
