#include "game/runtime/backkey/DestroyOnBackButton.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/core/camera/ZDCameraManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/runtime/backkey/BackButtonHandler.h"
#include "game/runtime/backkey/BackButtonInvokeEvent.h"
#include "game/runtime/backkey/LoadSceneOnBackButton.h"
#include "game/runtime/backkey/RoomBackButtonHandler.h"
#include "game/runtime/backkey/UnloadSceneOnBackButton.h"
#include "game/runtime/scenes/SupervisorSceneLoader.h"

void DestroyOnBackButton::Start() { BackButtonHandler::Handler()->AddHandler(this, 2); }
void DestroyOnBackButton::OnDestroyed() { BackButtonHandler::Handler()->RemoveHandler(this); }
void DestroyOnBackButton::HandleBackButton() { Destroy(&Owner()); }
void DestroyOnBackButton::Describe(TypeBuilder<DestroyOnBackButton>& type) {
    type.Name("Game", "DestroyOnBackButton");
    type.Base<Component, IHandleBackButton>();
}
template struct Registered<DestroyOnBackButton>;
