#include "game/menus/rooms/ZDEMapBalloonController.h"
#include <algorithm>
#include <array>
#include "engine/content/ContentName.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/content/GameName.h"

static const ContentName<ZDEMapBalloonController> MapRoom("Map", GameName::Room);

void ZDEMapBalloonController::Start() {
    ZDCameraManager::Instance()->onRoomChanged.Add(this, &ZDEMapBalloonController::RoomChanged);
}

void ZDEMapBalloonController::RoomChanged(RoomInformations* room) {
    if (!room || room->RoomName != MapRoom) return;
    constexpr std::array<std::string_view, 4> scenes{"1_Castle", "2_Village", "3_Tree", "4_Mushroom"};
    auto scene = std::ranges::find(scenes, Scenes::Active().Name());
    if (scene != scenes.end())
        Place().SetWorldPosition(games->Children().at(static_cast<size_t>(scene - scenes.begin()))->WorldPosition());
}

void ZDEMapBalloonController::Describe(TypeBuilder<ZDEMapBalloonController>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEMapBalloonController");
    type.Base<ZDBehaviour>();
    type.Field("games", &ZDEMapBalloonController::games);
}
template struct Registered<ZDEMapBalloonController>;
