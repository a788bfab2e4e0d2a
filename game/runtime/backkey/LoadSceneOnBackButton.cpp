#include "game/runtime/backkey/LoadSceneOnBackButton.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/runtime/backkey/BackButtonHandler.h"
#include "game/runtime/scenes/SupervisorSceneLoader.h"

void LoadSceneOnBackButton::Start() { BackButtonHandler::Handler()->AddHandler(this, _order); }
void LoadSceneOnBackButton::OnDestroyed() { BackButtonHandler::Handler()->RemoveHandler(this); }
void LoadSceneOnBackButton::HandleBackButton() {
    if (_includeSave) Log::Try([] { ZDSharing::Instance().Save(); }, this);  // a full disk must not keep a child here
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
