#include "game/runtime/boot/SceneObjectActivationBootStep.h"
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Graphic.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/runtime/boot/ActivateSceneBootStep.h"
#include "game/runtime/boot/BootRunner.h"
#include "game/runtime/boot/FramerateActivationBootStep.h"
#include "game/runtime/boot/LoadSceneBootStep.h"
#include "game/runtime/boot/TransitionBootStep.h"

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
