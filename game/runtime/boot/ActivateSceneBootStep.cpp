#include "game/runtime/boot/ActivateSceneBootStep.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/tasks/CancelToken.h"
#include "game/runtime/boot/BootRunner.h"
#include "game/runtime/boot/LoadSceneBootStep.h"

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
