#include "game/runtime/scenes/PauseLeaveSceneBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "game/core/world/ZDGameManager.h"
#include "game/runtime/scenes/SupervisorSceneLoader.h"

void PauseLeaveSceneBehaviour::Start() {
    if (!sceneLoader) sceneLoader = Scenes::First<SupervisorSceneLoader>(Where::Loaded, Inactive::Skip);
}
void PauseLeaveSceneBehaviour::OnPause(bool paused) {
    auto game = ZDGameManager::Instance();
    if (!paused || (game && !game->listenToFocusUnfocus)) return;
    LeavingSceneTriggered = true;
    if (sceneLoader) sceneLoader->StopScene(closingSceneName);
}
void PauseLeaveSceneBehaviour::Describe(TypeBuilder<PauseLeaveSceneBehaviour>& type) {
    type.Name("Game", "Zandrel.Core.PauseLeaveSceneBehaviour");
    type.Base<Component>();
    type.Field("sceneLoader", &PauseLeaveSceneBehaviour::sceneLoader);
    type.Field("closingSceneName", &PauseLeaveSceneBehaviour::closingSceneName);
    type.Field("LeavingSceneTriggered", &PauseLeaveSceneBehaviour::LeavingSceneTriggered);
}
template struct Registered<PauseLeaveSceneBehaviour>;
