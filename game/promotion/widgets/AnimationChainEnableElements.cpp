#include "game/promotion/widgets/AnimationChainEnableElements.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/kit/Objects.h"

void AnimationChainEnableElements::OnEnabled() {
    for (const Ref<SceneObject>& object : sceneObjectsToEnable) Kit::Hide(object);
    chainEnableRoutine = StartRoutine(YEnableInTurn());
}

Routine AnimationChainEnableElements::YEnableInTurn() {
    for (size_t i = 0; i < sceneObjectsToEnable.size(); ++i) {
        Kit::Show(sceneObjectsToEnable[i]);
        co_await Seconds(1 / elementsPerSecond);
    }
}

void AnimationChainEnableElements::Describe(TypeBuilder<AnimationChainEnableElements>& type) {
    type.Name("Game", "CrossPromo.AnimationChainEnableElements");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("sceneObjectsToEnable", &AnimationChainEnableElements::sceneObjectsToEnable);
    type.Field("elementsPerSecond", &AnimationChainEnableElements::elementsPerSecond);
}
template struct Registered<AnimationChainEnableElements>;
