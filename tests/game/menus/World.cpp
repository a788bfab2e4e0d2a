#include <gtest/gtest.h>
#include <map>
#include <set>
#include <unistd.h>
#include "engine/device/Files.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Steps.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/core/world/ZDRoomNavigator.h"

namespace {
using Ways = std::multimap<std::string, std::string>;

std::set<std::string> Reached(const Ways& ways, const std::string& from) {
    std::set<std::string> reached{from};
    for (size_t before = 0; std::exchange(before, reached.size()) != reached.size();)
        for (const auto& [here, there] : ways)
            if (reached.contains(here)) reached.insert(there);
    return reached;
}
}

class World : public testing::TestWithParam<const char*> {
protected:
    std::string folder = testing::TempDir() + "world-" + std::to_string(getpid());

    void SetUp() override {
        Files::UseRoot(folder, "game");
        ASSERT_TRUE(Scenes::Load(GetParam()));
        FrameLoop::Step(10);
    }
    void TearDown() override {
        Steps::DestroyEverything();
        Files::DeleteFolder(folder);
    }
};

TEST_P(World, NoRoomIsCutOffAndTheBackKeyEndsAtTheTitle) {
    Ways exits, backKey;
    for (const auto& navigator : ZDUtilities::FindAllComponentsOfType<ZDRoomNavigator>())
        if (auto room = navigator->Owner().Above<ZDRoom>())
            exits.emplace(room->RoomTag.RoomName, navigator->goToRoom.RoomName);
    for (const auto& room : ZDRoom::rooms) backKey.emplace(room->RoomTag.RoomName, room->PreviousRoom.RoomName);

    const auto& rooms = ZDGeneralGameManager::Instance()->rooms;
    ASSERT_GE(rooms.size(), 2u);
    ASSERT_EQ(rooms.front().RoomName, "MainMenu");
    for (size_t i = 1; i < rooms.size(); ++i) {
        const std::string& name = rooms[i].RoomName;
        EXPECT_GT(rooms[i].leftLimit, rooms[i - 1].rightLimit) << name;
        EXPECT_TRUE(Reached(exits, "MainMenu").contains(name)) << name;
        EXPECT_TRUE(Reached(exits, name).contains(rooms[1].RoomName)) << name;
        EXPECT_TRUE(Reached(backKey, name).contains("MainMenu")) << name;
    }
}

INSTANTIATE_TEST_SUITE_P(Places, World,
                         testing::Values("Home", "1_Castle", "2_Village", "3_Wizard", "4_Fairy", "GemCraftingScene",
                                         "RunicRoomScene"));
