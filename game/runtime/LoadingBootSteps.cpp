#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/CancelToken.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Graphic.h"
#include "game/core/world/ScriptableHandle.h"
#include "game/runtime/ActivateSceneBootStep.h"
#include "game/runtime/BootRunner.h"
#include "game/runtime/FramerateActivationBootStep.h"
#include "game/runtime/LoadSceneBootStep.h"
#include "game/runtime/SceneObjectActivationBootStep.h"
#include "game/runtime/TransitionBootStep.h"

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

void ActivateSceneBootStep::Wake() { _cancellationTokenSource = CancelSource(); }
void ActivateSceneBootStep::OnDestroyed() { _cancellationTokenSource.Cancel(); }
Task<> ActivateSceneBootStep::RunAsync(Ref<BootRunner>) {
    Ref<engine::SceneLoad> load = _loadSceneBootStep->SceneLoad();
    CancelToken token = _cancellationTokenSource.Token();
    while (load->Progress() < 0.9f && !CanLoad.AllTrue()) co_await NextFrame(token);
    load->hold = false;
}
void ActivateSceneBootStep::Describe(TypeBuilder<ActivateSceneBootStep>& type) {
    type.Name("Game", "Zandrel.Core.ActivateSceneBootStep");
    type.Base<BootStepBase>();
    type.Field("_order", &ActivateSceneBootStep::_order);
    type.Field("_loadSceneBootStep", &ActivateSceneBootStep::_loadSceneBootStep);
}
template struct Registered<ActivateSceneBootStep>;

Task<> FramerateActivationBootStep::RunAsync(Ref<BootRunner>) {
    if (_increaseFramerate) _increaseFramerateHandle = _increaseFramerate->GetHandle();
    co_return;
}
void FramerateActivationBootStep::OnDestroyed() { _increaseFramerateHandle.Dispose(); }
void FramerateActivationBootStep::Describe(TypeBuilder<FramerateActivationBootStep>& type) {
    type.Name("Game", "Zandrel.Core.FramerateActivationBootStep");
    type.Base<BootStepBase>();
    type.Field("_increaseFramerate", &FramerateActivationBootStep::_increaseFramerate);
    type.Field("_order", &FramerateActivationBootStep::_order);
}
template struct Registered<FramerateActivationBootStep>;

Task<> TransitionBootStep::RunAsync(Ref<BootRunner>) {
    std::vector<Ref<Graphic>> graphics;
    if (_splashAnimation) _splashAnimation->AllBelow(graphics);
    for (const Ref<Graphic>& graphic : graphics) SetAlpha(*graphic, 0);
    co_return;
}
void TransitionBootStep::SetAlpha(Graphic& graphic, float value) { graphic.color.a = value; }
void TransitionBootStep::Describe(TypeBuilder<TransitionBootStep>& type) {
    type.Name("Game", "Zandrel.Core.TransitionBootStep");
    type.Base<BootStepBase>();
    type.Field("_order", &TransitionBootStep::_order);
    type.Field("_splashAnimation", &TransitionBootStep::_splashAnimation);
}
template struct Registered<TransitionBootStep>;

Task<> SceneObjectActivationBootStep::RunAsync(Ref<BootRunner>) {
    for (size_t i = 0; i < _lazyInitializeSceneObjects.size(); ++i)
        if (SceneObject* object = _lazyInitializeSceneObjects[i]) object->SetActive(true);
    co_return;
}
void SceneObjectActivationBootStep::Describe(TypeBuilder<SceneObjectActivationBootStep>& type) {
    type.Name("Game", "SceneObjectActivationBootStep");
    type.Base<BootStepBase>();
    type.Field("_order", &SceneObjectActivationBootStep::_order);
    type.Field("_lazyInitializeSceneObjects", &SceneObjectActivationBootStep::_lazyInitializeSceneObjects);
}
template struct Registered<SceneObjectActivationBootStep>;
