#include <gtest/gtest.h>
#include <unistd.h>
#include <filesystem>
#include "engine/core/Random.h"
#include "engine/device/App.h"
#include "engine/device/Files.h"
#include "engine/device/Fingers.h"
#include "engine/device/Window.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/SceneLoad.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/world/ZDCameraManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/saving/ZDSharing.h"
#include "game/serialization/AppFileInterface.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/SimpleFileInterface.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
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

    /// What a room holds moves into one object, which is saved.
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
                if (thing != &saved.Place()) thing->SetParent(&saved.Place(), Keep::Local);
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
        std::vector<Bytes> saved;
        for (const auto& room : ZDRoom::rooms) saved.push_back(Write(*room));
        ZDSharing::Instance().IsLoading = true;
        for (size_t i = 0; i < saved.size(); ++i) {
            ZDRoom& room = *ZDRoom::rooms[i];
            DestroyNow(room.SaveHierarchy);
            MemoryStream stream(saved[i]);
            SerializerInput input(8192, &stream);
            room.SaveHierarchy = tools.DeserializationTree().LoadObjects(assets, input, &room.Place()).at(0);
            room.SaveHierarchy->Place().SetPosition({});
        }
        Scenes::StartPending();
        ZDSharing::Instance().Load();
    }

    std::vector<Bytes> WriteAll() {
        std::vector<Bytes> all;
        for (const auto& room : ZDRoom::rooms) all.push_back(Write(*room));
        return all;
    }

    static Bytes Look(const ZDRoom& room, float place) {
        ZDCameraManager::Instance()->GoToRoom(room.RoomTag.RoomName, place, 0);
        FrameLoop::Step(1);
        Texture* shown = Screen::Capture();
        Bytes pixels(shown->Bytes().begin(), shown->Bytes().end());
        DestroyNow(shown);
        return pixels;
    }
};

TEST_F(SavedRooms, LookTheSame) {
    auto look = [] {
        std::vector<Bytes> pictures;
        for (const auto& room : ZDRoom::rooms)
            for (float place : {0.f, 1.f}) pictures.push_back(Look(*room, place));
        return pictures;
    };
    std::vector<Bytes> before = look();
    Reload();
    FrameLoop::Step(2);
    std::vector<Bytes> second = WriteAll();
    for (int i = 2; i <= 100; ++i) {
        Reload();
        FrameLoop::Step(2);
    }
    std::vector<Bytes> last = WriteAll(), after = look();
    for (size_t i = 0; i < before.size(); ++i) EXPECT_TRUE(before[i] == after[i]) << "picture " << i;
    for (size_t i = 0; i < second.size(); ++i) EXPECT_TRUE(second[i] == last[i]) << ZDRoom::rooms[i]->RoomTag.RoomName;
}
