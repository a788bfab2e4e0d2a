#include "game/runtime/backkey/UnloadSceneOnBackButton.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/tasks/Task.h"
#include "game/runtime/backkey/BackButtonHandler.h"
#include "game/runtime/scenes/SupervisorSceneLoader.h"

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
