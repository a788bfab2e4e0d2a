#include "engine/device/Settings.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDRoomNavigator.h"
#include "game/menus/handover/ZDCMiddleSceneBackground.h"
#include "game/menus/handover/ZDCSpecialRoomAfterLoading.h"
#include "game/menus/rooms/ZDERoomChange.h"
#include "game/menus/rooms/ZDETeleporter.h"
#include "game/runtime/boot/LoadGame.h"
#include "tests/game/Playroom.h"

class RoomHelpers : public Playroom {
protected:
    ZDETeleporter* pod = nullptr;
    ZDDraggableObject* rider = nullptr;
    std::vector<ZDSocket*> arrivals;

    static const std::string& Room() { return ZDCameraManager::Instance()->CurrentRoom()->RoomName; }
    static void Push(ZDClickableObject* button) { button->SimulatePointerDown({}); }

    /// With a rider in it, five frames, and two destinations: "Play" and "Start".
    void BuildPod() {
        pod = &Asleep("Pod").Add<ZDETeleporter>();
        pod->spacePodInteriorSock = &SleepingSocket("Seat", {25, 3});
        pod->spacePodInteriorSock->SetActive(true);
        for (auto* button : {&pod->left, &pod->right, &pod->teleporterClick})
            *button = &SceneObject::Create("Button", root).Add<ZDClickableObject>();
        pod->animationSprites = &Asleep("Frames").Place();
        for (int i = 0; i < 5; ++i) Asleep("Frame", &pod->animationSprites->Owner());
        pod->sprites = &SceneObject::Create("Destinations", root).Place();
        for (auto [room, x] : {std::pair{"Play", 50.f}, {"Start", 10.f}}) {
            SceneObject& destination = SceneObject::Create(room, &pod->sprites->Owner());
            destination.Add<SpriteRenderer>();
            SceneObject::Create("Way", &destination).Add<ZDRoomNavigator>().goToRoom.RoomName = room;
            arrivals.push_back(&SleepingSocket("Arrival", {x, 3}));
            arrivals.back()->Place().SetParent(&destination.Place());
            arrivals.back()->SetActive(true);
        }
        rider = &Thing("Rider", 25, 0);
        rider->socketTags.emplace_back().socketTag.name = "Toys\\Box";
        pod->SetActive(true);
        Step(2);
        ASSERT_TRUE(pod->spacePodInteriorSock->Receive(rider));
    }
};

TEST_F(RoomHelpers, ThePodSendsItsRiderAndTheCameraToTheChosenPlace) {
    BuildPod();
    Push(pod->left);
    Push(pod->teleporterClick);
    Step(28);
    EXPECT_EQ(Room(), "Play");
    Step(4);
    EXPECT_EQ(Room(), "Start");
    EXPECT_EQ(arrivals[1]->FirstChild(), rider);
    Push(pod->right);
    EXPECT_EQ(pod->curr, 0);
    Push(pod->teleporterClick);
    EXPECT_FALSE(pod->animationIsPlaying) << "it is empty";
}

TEST_F(RoomHelpers, ASecondPressASaveOrLeavingTheRoomCallsTheTripOff) {
    BuildPod();
    for (std::string_view by : {"press", "save", "leaving"}) {
        Push(pod->teleporterClick);
        Step(10);
        if (by == "press") Push(pod->teleporterClick);
        if (by == "save") ZDSharing::Instance().onBeforeSave.Raise();
        if (by == "leaving") ZDCameraManager::Instance()->GoToRoom("Start", 0, 0);
        EXPECT_FALSE(pod->animationIsPlaying) << by;
        Step(60);
        EXPECT_EQ(pod->spacePodInteriorSock->FirstChild(), rider);
        for (Transform* frame : pod->animationSprites->Children()) EXPECT_FALSE(frame->Owner().IsActive());
    }
}

TEST_F(RoomHelpers, AnObjectIsHiddenInTheRoomsItLists) {
    auto& hider = SceneObject::Create("Fuel", root).Add<ZDERoomChange>();
    hider.ignoredRooms = {{.RoomName = "Start"}};
    EXPECT_EQ(hider.Scale().x, 0);
    Step();
    EXPECT_EQ(hider.Scale().x, 1);
    ZDCameraManager::Instance()->GoToRoom("Start", 0, 0);
    EXPECT_EQ(hider.Scale().x, 0);
}

TEST_F(RoomHelpers, TheSceneBetweenShowsTheFirstPlaceThatTheNoteNames) {
    for (auto [note, index] :
         {std::pair{"RunicRoomScene", 0}, {"2_Village", 3}, {"1_Castle/Runic", 0}, {"4_Fairy", 5}, {"Home", 6}}) {
        Settings::Set("FROM_SCENE", note);
        SceneObject& object = SceneObject::Create("Background", root);
        auto& sprites = object.Add<ZDCMiddleSceneBackground>()._gameBackgroundSprites;
        for (int i = 0; i < 7; ++i) sprites.push_back(Sprite::Create(nullptr, {0, 0, 1, 1}, {}));
        object.Add<SpriteRenderer>().sprite = sprites.back();
        Step();
        EXPECT_EQ(object.Get<SpriteRenderer>()->sprite, sprites[index]) << note;
    }
}

TEST_F(RoomHelpers, ArrivingRecordsTheBuildAndEntersTheRoomAskedForOnce) {
    Settings::Set("ROOM_NAME", "Start");
    LoadGame::OverrideScene = "Somewhere";
    ZDSaveManager::Instance()->versioning.recievedGameUpdates.clear();
    SceneObject::Create("Arrival", root).Add<ZDCSpecialRoomAfterLoading>();
    Step(3);
    EXPECT_EQ(Room(), "Start");
    EXPECT_FALSE(ZDSaveManager::Instance()->versioning.IsUpdateInstall());
    EXPECT_EQ(Settings::GetText("ROOM_NAME", "absent") + LoadGame::OverrideScene, "");
}

TEST_F(RoomHelpers, TheMainGameTakesTheRequestAwayAndStaysWhereItBegins) {
    const std::string before = Room();
    Settings::Set("ROOM_NAME", before == "Start" ? "Play" : "Start");
    LoadGame::OverrideScene = "Home";
    ZDSaveManager::Instance()->versioning.recievedGameUpdates.clear();
    SceneObject& arrival = Asleep("Arrival");
    arrival.Add<ZDCSpecialRoomAfterLoading>().isVisited = false;
    arrival.SetActive(true);
    Step(3);
    EXPECT_EQ(Room(), before);
    EXPECT_TRUE(ZDSaveManager::Instance()->versioning.IsUpdateInstall());
    EXPECT_EQ(Settings::GetText("ROOM_NAME", "absent") + LoadGame::OverrideScene, "");
}
