#pragma once
#include <string>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class WorkingBehaviour;

/// Tells an animator whether an element is loading.
class AnimateWork : public Component {
public:
    Ref<WorkingBehaviour> _workingBehaviour;
    Ref<Animator> _loadingAnimator;
    std::string _isWorkingAnimatorKey = "IsLoading";

protected:
    void Start() override;

private:
    void WorkStateChanged(WorkingBehaviour* sender, bool state);

    static void Describe(TypeBuilder<AnimateWork>& type);
    friend TypeAccess;
};
