#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Task.h"
#include "game/core/world/ZDCameraManager.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/runtime/BackButtonHandler.h"
#include "game/runtime/BackButtonInvokeEvent.h"
#include "game/runtime/DestroyOnBackButton.h"
#include "game/runtime/LoadSceneOnBackButton.h"
#include "game/runtime/RoomBackButtonHandler.h"
#include "game/runtime/SupervisorSceneLoader.h"
#include "game/runtime/UnloadSceneOnBackButton.h"
#include "game/saving/ZDSharing.h"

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

void DestroyOnBackButton::Start() { BackButtonHandler::Handler()->AddHandler(this, 2); }
void DestroyOnBackButton::OnDestroyed() { BackButtonHandler::Handler()->RemoveHandler(this); }
void DestroyOnBackButton::HandleBackButton() { Destroy(&Owner()); }
void DestroyOnBackButton::Describe(TypeBuilder<DestroyOnBackButton>& type) {
    type.Name("Game", "DestroyOnBackButton");
    type.Base<Component, IHandleBackButton>();
}
template struct Registered<DestroyOnBackButton>;

void LoadSceneOnBackButton::Start() { BackButtonHandler::Handler()->AddHandler(this, _order); }
void LoadSceneOnBackButton::OnDestroyed() { BackButtonHandler::Handler()->RemoveHandler(this); }
void LoadSceneOnBackButton::HandleBackButton() {
    if (_includeSave) ZDSharing::Instance().Save();
    if (_asSingleMode) _sceneLoader->StartSceneSingleAsync(_sceneName);
    else _sceneLoader->StartSceneAdditiveAsync(_sceneName);
}
void LoadSceneOnBackButton::Describe(TypeBuilder<LoadSceneOnBackButton>& type) {
    type.Name("Game", "LoadSceneOnBackButton");
    type.Base<Component, IHandleBackButton>();
    type.Field("_sceneLoader", &LoadSceneOnBackButton::_sceneLoader);
    type.Field("_sceneName", &LoadSceneOnBackButton::_sceneName);
    type.Field("_asSingleMode", &LoadSceneOnBackButton::_asSingleMode);
    type.Field("_includeSave", &LoadSceneOnBackButton::_includeSave);
    type.Field("_order", &LoadSceneOnBackButton::_order);
}
template struct Registered<LoadSceneOnBackButton>;

void UnloadSceneOnBackButton::Start() {
    if (!_sceneLoader) _sceneLoader = Scenes::First<SupervisorSceneLoader>(Where::Loaded, Inactive::Skip);
    BackButtonHandler::Handler()->AddHandler(this, order);
}
void UnloadSceneOnBackButton::OnDestroyed() { BackButtonHandler::Handler()->RemoveHandler(this); }
void UnloadSceneOnBackButton::HandleBackButton() { _sceneLoader->StopScene(sceneName); }
void UnloadSceneOnBackButton::Describe(TypeBuilder<UnloadSceneOnBackButton>& type) {
    type.Name("Game", "UnloadSceneOnBackButton");
    type.Base<Component, IHandleBackButton>();
    type.Field("_sceneLoader", &UnloadSceneOnBackButton::_sceneLoader);
    type.Field("sceneName", &UnloadSceneOnBackButton::sceneName);
    type.Field("order", &UnloadSceneOnBackButton::order);
}
template struct Registered<UnloadSceneOnBackButton>;

void RoomBackButtonHandler::Start() { BackButtonHandler::Handler()->AddHandler(this, 1); }
void RoomBackButtonHandler::OnDestroyed() { BackButtonHandler::Handler()->RemoveHandler(this); }
void RoomBackButtonHandler::HandleBackButton() {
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
