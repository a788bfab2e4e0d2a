#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/Engine.h"

/// Switches its objects off whenever it is enabled, and then on, one after the other.
class AnimationChainEnableElements : public Component {
public:
    std::vector<Ref<SceneObject>> sceneObjectsToEnable;
    float elementsPerSecond = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override { StopRoutine(chainEnableRoutine); }

private:
    RoutineHandle chainEnableRoutine;

    Routine YEnableInTurn();

    static void Describe(TypeBuilder<AnimationChainEnableElements>& type);
    friend TypeAccess;
};
