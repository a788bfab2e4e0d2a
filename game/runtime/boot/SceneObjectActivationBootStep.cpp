#include "game/runtime/boot/SceneObjectActivationBootStep.h"
#include "engine/core/TypeBuilder.h"
#include "game/runtime/boot/BootRunner.h"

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
