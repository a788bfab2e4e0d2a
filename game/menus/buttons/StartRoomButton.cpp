#include "game/menus/buttons/StartRoomButton.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDGeneralGameManager.h"

void StartRoomButton::PointerClick(const PointerEvent&) {
    ZDCameraManager::Instance()->GoToRoom(ZDGeneralGameManager::Instance()->startRoom, 0.5f, 0);
}

void StartRoomButton::Describe(TypeBuilder<StartRoomButton>& type) {
    type.Name("Game", "StartRoomButton");
    type.Base<Component, IPointerClick>();
}
template struct Registered<StartRoomButton>;
