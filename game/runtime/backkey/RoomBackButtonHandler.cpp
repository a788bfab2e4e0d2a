#include "game/runtime/backkey/RoomBackButtonHandler.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/runtime/backkey/BackButtonHandler.h"

void RoomBackButtonHandler::Start() { BackButtonHandler::Handler()->AddHandler(this, 1); }
void RoomBackButtonHandler::OnDestroyed() { BackButtonHandler::Handler()->RemoveHandler(this); }
void RoomBackButtonHandler::HandleBackButton() {
    // Behind the cover of a load the camera waits in the start room, where the key would end the game.
    if (Ref<SceneObject> cover = ZDGameManager::Instance()->loadObject; cover && cover->IsActive()) return;
    auto cameraManager = ZDCameraManager::Instance();
    RoomInformations* current = cameraManager->CurrentRoom();
    if (ZDGeneralGameManager::Instance()->IsStartRoom(current)) {
        ZDGameManager::Instance()->ApplicationPause();
        App::Quit();
        return;
    }
    Ref<ZDRoom> room;
    if (current && ZDRoom::TryGet(room, [&](const ZDRoom& each) { return each.RoomTag.RoomName == current->RoomName; }))
        cameraManager->GoToRoom(room->PreviousRoom, -0.1f, 0);
}
void RoomBackButtonHandler::Describe(TypeBuilder<RoomBackButtonHandler>& type) {
    type.Name("Game", "RoomBackButtonHandler");
    type.Base<Component, IHandleBackButton>();
}
template struct Registered<RoomBackButtonHandler>;
