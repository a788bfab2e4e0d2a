#include "engine/device/App.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/sharing/ZDSharing.h"
#include "tests/game/Playroom.h"

namespace {
class PauseResume : public Playroom {
public:
    void NoteSave() { order += "save "; }
    void NoteLoad() { order += "load "; }
    void NoteTimer(Object*) { ++timerCalls; }

protected:
    std::string order;
    int timerCalls = 0;

    static void LeaveAndReturn() {
        App::Pause();
        App::Resume();
    }
    static std::string Room() { return ZDCameraManager::Instance()->CurrentRoom()->RoomName; }
};

/// Listens, because a test itself is no engine object.
class Listener : public Tracked {
public:
    PauseResume& test;
    explicit Listener(PauseResume& test) : test(test) {}
    void Save() { test.NoteSave(); }
    void Load() { test.NoteLoad(); }
    void Timer(Object* sender) { test.NoteTimer(sender); }
};
}

TEST_F(PauseResume, WhatWasHeldLandsInItsRoom) {
    for (bool sharing : {false, true}) {
        game->enableSharing = sharing;
        struct {
            const char* when;
            int framesHeld;
            bool moves;
        } moments[] = {{"just pressed", 0, false}, {"picked up", 20, false}, {"carried", 20, true}};
        for (auto& moment : moments) {
            SCOPED_TRACE(std::string(moment.when) + (sharing ? ", shared" : ""));
            ZDCameraManager::Instance()->GoToRoom("Play", 0, 0);
            Step(2);
            ZDDraggableObject& ball = Thing("Ball", 30, 0.5f);
            ZDDraggableObject& second = Thing("Bear", 26, 0.5f);
            Step(2);
            Vec2 at = OnScreen({30, 1}), other = OnScreen({26, 1});
            Press(at, 0);
            Press(other, 1);
            Step(moment.framesHeld);
            if (moment.moves) Move(at, OnScreen({32, 6}), 0), Move(other, OnScreen({25, 5}), 1);

            LeaveAndReturn();
            Step(200);
            EXPECT_EQ(Room(), "Start");
            EXPECT_FALSE(game->IsPaused);
            EXPECT_EQ(ZDCameraManager::Instance()->GetNumberOfInputs(), 0);
            for (ZDDraggableObject* thing : {&ball, &second}) {
                EXPECT_FALSE(thing->isMoving);
                EXPECT_GT(thing->WorldPosition().x, 20);
                EXPECT_LT(thing->WorldPosition().x, 60);
                EXPECT_NEAR(thing->WorldPosition().y, 0, 0.1f);
                DestroyNow(&thing->Owner());
            }
        }
    }
}

TEST_F(PauseResume, SavesOnceAndLoadsOnceForEachPause) {
    Listener listener(*this);
    ZDSharing::Instance().onAfterSave.Add(&listener, &Listener::Save);
    ZDSharing::Instance().onAfterLoad.Add(&listener, &Listener::Load);
    game->enableSharing = true;
    game->loadObject = &Asleep("Cover");

    App::Pause();
    EXPECT_EQ(order, "save ");
    EXPECT_TRUE(game->loadObject->IsActive());
    App::Resume();
    EXPECT_TRUE(game->loadObject->IsActive());
    LeaveAndReturn();  // in the middle of the load
    Step(5);
    EXPECT_EQ(order, "save load ");
    EXPECT_FALSE(game->loadObject->IsActive());
    LeaveAndReturn();
    Step(5);
    EXPECT_EQ(order, "save load save load ");

    game->listenToFocusUnfocus = false;  // a window of the phone lies over the game
    LeaveAndReturn();
    EXPECT_EQ(order, "save load save load ");
}

TEST_F(PauseResume, ARoomChangeUnderWayIsForgotten) {
    ZDCameraManager::Instance()->GoToRoom("Play", 0.5f, 0.5f);
    Step(10);
    LeaveAndReturn();
    Step(60);
    EXPECT_EQ(Room(), "Start");
}

TEST_F(PauseResume, TimersGoOn) {
    Listener listener(*this);
    game->eventsDispatcher.AddTimedEvent(&listener, &Listener::Timer, 1);
    Step(40);
    LeaveAndReturn();
    Step(10);
    EXPECT_EQ(timerCalls, 0);
    Step(15);
    EXPECT_EQ(timerCalls, 1);
    game->eventsDispatcher.RemoveTimedEvent(&listener, &Listener::Timer);
    Step(1);
}

TEST_F(PauseResume, AFaultOfOneThingCostsNoSave) {
    struct Faulty : Tracked {
        void OnManager(Object*) { throw std::runtime_error("pause"); }
        void OnRoom(RoomInformations*) { throw std::runtime_error("room"); }
        void OnCamera(float) { throw std::runtime_error("camera"); }
    } faulty;
    struct Slot : Tracked {
        int times = 0;
        void OnRoom(RoomInformations*) { ++times; }
    } slot;
    game->unfocused.Add(&faulty, &Faulty::OnManager);
    game->focused.Add(&faulty, &Faulty::OnManager);
    ZDCameraManager::Instance()->onRoomChanged.Add(&faulty, &Faulty::OnRoom);
    ZDCameraManager::Instance()->onRoomChanged.Add(&slot, &Slot::OnRoom);
    ZDCameraManager::Instance()->onCameraMoved.Add(&faulty, &Faulty::OnCamera);
    Listener listener(*this);
    ZDSharing::Instance().onAfterSave.Add(&listener, &Listener::Save);
    ZDSharing::Instance().onAfterLoad.Add(&listener, &Listener::Load);
    game->enableSharing = true;
    for (int i = 0; i < 2; ++i) LeaveAndReturn(), Step(5);
    EXPECT_EQ(order, "save load save load ");
    EXPECT_EQ(slot.times, 4) << "when the game leaves for the first room, and again after each load";
}
