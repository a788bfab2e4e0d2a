#include "game/runtime/boot/LoadSceneBootStep.h"
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Scenes.h"
#include "game/runtime/boot/BootRunner.h"

Task<> LoadSceneBootStep::RunAsync(Ref<BootRunner>) {
    _sceneLoad = Scenes::Load(SceneIndexToLoad, Scenes::Mode::Single);
    if (!_sceneLoad) throw std::runtime_error("There is no scene " + std::to_string(SceneIndexToLoad));
    _sceneLoad->hold = true;
    co_return;
}
void LoadSceneBootStep::Describe(TypeBuilder<LoadSceneBootStep>& type) {
    type.Name("Game", "Zandrel.Core.LoadSceneBootStep");
    type.Base<BootStepBase>();
    type.Field("_order", &LoadSceneBootStep::_order);
    type.Field("SceneIndexToLoad", &LoadSceneBootStep::SceneIndexToLoad);
}
template struct Registered<LoadSceneBootStep>;
