#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>
#include "engine/core/Random.h"
#include "engine/device/App.h"
#include "engine/device/Files.h"
#include "engine/device/Fingers.h"
#include "engine/device/Window.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Stages.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/SimpleFileInterface.h"
#include "game/serialization/graph/DeserializationTree.h"
#include "game/serialization/graph/SerializationTree.h"

/// The rooms that children play in, saved and loaded as a whole.
class SavedRooms : public testing::Test {
protected:
    std::string folder = testing::TempDir() + "SavedRooms" + std::to_string(getpid());
    SharingSerializationHelper tools;
    RuntimeAssetDatabase assets{folder + "/assetsData.assets", folder + "/assetsData.lock"};

    void SetUp() override {
        Files::UseRoot(folder + "/files", "game");
        AppFileInterface::SetFileInterface(std::make_shared<SimpleFileInterface>(folder));
        Stages::Use("showcase");
        App::isDriven = true;
        Window::Open(960, 540, true);
        tools.InitializeSerializer();
        OpenScene();
        ASSERT_TRUE(assets.TryLockDatabaseFile());
        assets.LoadChanges();
        assets.LoadContainerDatas(*Assets::Load<ResourcesContainer>("ResourcesContainer"));
    }
    void TearDown() override {
        assets.UnlockDatabaseFile();
        AppFileInterface::SetFileInterface(nullptr);
        std::filesystem::remove_all(folder);
    }

    /// What a room holds moves into one object, which is saved. Buttons that open something outside of their
    /// room stay beside it: saves hold no references that lead out of them.
    static void OpenScene() {
        SeedChance(1);
        Ref<SceneLoad> load = Scenes::Load("Showcase");
        while (load && !load->IsDone()) FrameLoop::Step(1);
        FrameLoop::Settle(600);
        FrameLoop::Step(60);
        for (const auto& room : ZDRoom::rooms) {
            SceneObject& saved = SceneObject::Create("Saved", &room->Owner());
            auto things = room->Place().Children();
            for (Transform* thing : things)
                if (thing != &saved.Place() && thing->Owner().name != "PopupButton" &&
                    thing->Owner().name != "OverlayButton")
                    thing->SetParent(&saved.Place(), Keep::Local);
            room->SaveHierarchy = &saved;
        }
        ZDGameManager::Instance()->enableSharing = true;
        FrameLoop::Step(1);
    }

    Bytes Write(ZDRoom& room) {
        MemoryStream stream;
        SerializerOutput output(409600, &stream);
        SceneObject* roots[] = {room.SaveHierarchy};
        tools.SerializationTree().WriteObjects(assets, output, roots);
        output.Flush();
        return stream.bytes;
    }

    /// As after a pause, with the same content.
    void Reload() {
        ZDSharing::Instance().Save();
        std::vector<Bytes> saved = Write();
        ZDSharing::Instance().IsLoading = true;
        for (size_t i = 0; i < saved.size(); ++i) {
            ZDRoom& room = *ZDRoom::rooms[i];
            DestroyNow(room.SaveHierarchy);
            MemoryStream stream(saved[i]);
            SerializerInput input(8192, &stream);
            auto roots = tools.DeserializationTree().ReadObjects(assets, input);
            DeserializationTree::Activate(roots, &room.Place(), Keep::Local);
            room.SaveHierarchy = roots.at(0);
        }
        Scenes::StartPending();
        ZDSharing::Instance().Load();
    }

    std::vector<Bytes> Write() {
        std::vector<Bytes> all;
        for (const auto& room : ZDRoom::rooms) all.push_back(Write(*room));
        return all;
    }

    /// Both ends of every room.
    static std::vector<Bytes> Look() {
        FrameLoop::Step(60);  // what moves as it starts has come to rest
        std::vector<Bytes> pictures;
        for (const auto& room : ZDRoom::rooms)
            for (float place : {0.f, 1.f}) {
                ZDCameraManager::Instance()->GoToRoom(room->RoomTag.RoomName, place, 0);
                FrameLoop::Step(1);
                Texture* shown = Screen::Capture();
                pictures.emplace_back(shown->Bytes().begin(), shown->Bytes().end());
                DestroyNow(shown);
            }
        return pictures;
    }

    static void ExpectSameBytes(const std::vector<Bytes>& found, const std::vector<Bytes>& wanted, const char* when) {
        ASSERT_EQ(found.size(), wanted.size());
        for (size_t i = 0; i < found.size(); ++i)
            EXPECT_TRUE(found[i] == wanted[i]) << ZDRoom::rooms[i]->RoomTag.RoomName << when;
    }

    /// A blinking arrow may be caught at another moment, no more.
    static void ExpectSameLook(const std::vector<Bytes>& found, const std::vector<Bytes>& wanted, const char* when) {
        ASSERT_EQ(found.size(), wanted.size());
        for (size_t i = 0; i < found.size(); ++i) {
            size_t different = 0;
            for (size_t pixel = 0; pixel < wanted[i].size(); pixel += 4)
                different += std::memcmp(&found[i][pixel], &wanted[i][pixel], 4) != 0;
            EXPECT_LT(static_cast<double>(different) / static_cast<double>(wanted[i].size() / 4), 0.01)
                << ZDRoom::rooms[i / 2]->RoomTag.RoomName << when;
        }
    }

    /// Presses at one place of the shown room and lets go at another.
    static void Carry(Vec2 from, Vec2 to) {
        auto feed = [](FingerAction action, Vec2 at) {
            Fingers::Feed({0, action, at, true});
            FrameLoop::Step(1);
        };
        feed(FingerAction::Down, from);
        FrameLoop::Step(from == to ? 6 : 18);
        for (int i = 1; i <= 20 && from != to; ++i)
            feed(FingerAction::Move, from + (to - from) * (static_cast<float>(i) / 20));
        FrameLoop::Step(10);
        feed(FingerAction::Up, to);
        FrameLoop::Step(120);
    }

    /// Half a minute of a child's evening. Answers how every room then looks.
    std::vector<Bytes> Play() {
        struct {
            const char* room;
            float place;
            Vec2 from, to;
        } deeds[] = {{"Living", 0, {26.2f, 1}, {24.8f, 1.5f}},      // the ball into the chest
                     {"Living", 0, {26.4f, 4.5f}, {30.1f, 4.4f}},   // the hat onto a head
                     {"Living", 0, {30.1f, 2}, {33, 1.5f}},         // the doll to the sofa
                     {"Living", 0, {22.9f, 3}, {22.9f, 3}},         // the door
                     {"Living", 1, {39.2f, 3}, {39.7f, 1.2f}},      // the bear into the letter box
                     {"Kitchen", 0, {53.4f, 3.4f}, {55.9f, 3}},     // a cookie onto the plate
                     {"Kitchen", 0, {59.8f, 4.9f}, {61, 1.2f}},     // an apple into the basket; another one grows
                     {"Kitchen", 1, {71.2f, 3.5f}, {71.2f, 3.5f}},  // the shelf folds, the cake falls
                     {"Cellar", 0, {86, 1.4f}, {82, 1.2f}},         // the duck out of its nest
                     {"Cellar", 0, {79.4f, 4.6f}, {79.4f, 4.6f}}};  // the light
        SeedChance(7);
        for (auto& deed : deeds) {
            ZDCameraManager::Instance()->GoToRoom(deed.room, deed.place, 0);
            FrameLoop::Step(2);
            Carry(deed.from, deed.to);
        }
        return Look();
    }
};

TEST_F(SavedRooms, AreWhatTheyWere) {
    std::vector<Bytes> fresh = Look(), played = Play(), left = Write();
    OpenScene();
    Reload();
    std::vector<Bytes> second = Write();
    for (int i = 2; i <= 100; ++i) Reload();

    ExpectSameBytes(Write(), second, " after a hundred loads");
    ExpectSameLook(Look(), fresh, " after a hundred loads");
    ExpectSameLook(Play(), played, " after play");
    ExpectSameBytes(Write(), left, " after play");
}
