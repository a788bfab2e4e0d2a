#include "game/runtime/backkey/BackButtonInvokeEvent.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/runtime/backkey/BackButtonHandler.h"
#include "game/runtime/backkey/DestroyOnBackButton.h"
#include "game/runtime/backkey/LoadSceneOnBackButton.h"
#include "game/runtime/backkey/RoomBackButtonHandler.h"
#include "game/runtime/backkey/UnloadSceneOnBackButton.h"
#include "game/runtime/scenes/SupervisorSceneLoader.h"

void BackButtonInvokeEvent::OnEnabled() { BackButtonHandler::Handler()->AddHandler(this, Priority); }
void BackButtonInvokeEvent::OnDisabled() { BackButtonHandler::Handler()->RemoveHandler(this); }
void BackButtonInvokeEvent::HandleBackButton() { OnBack.Raise(); }
void BackButtonInvokeEvent::Describe(TypeBuilder<BackButtonInvokeEvent>& type) {
    type.Name("Game", "BackButtonInvokeEvent");
    type.Base<Component, IHandleBackButton>();
    type.Event("OnBack", &BackButtonInvokeEvent::OnBack);
    type.Field("Priority", &BackButtonInvokeEvent::Priority);
}
template struct Registered<BackButtonInvokeEvent>;
