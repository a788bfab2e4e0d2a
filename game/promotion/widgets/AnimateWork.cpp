#include "game/promotion/widgets/AnimateWork.h"
#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "game/promotion/widgets/WorkingBehaviour.h"

void AnimateWork::Start() {
    _workingBehaviour->StateChanged.Add(this, &AnimateWork::WorkStateChanged);
    WorkStateChanged(_workingBehaviour, _workingBehaviour->IsWorking());
}

void AnimateWork::WorkStateChanged(WorkingBehaviour*, bool state) {
    _loadingAnimator->SetBool(_isWorkingAnimatorKey, state);
}

void AnimateWork::Describe(TypeBuilder<AnimateWork>& type) {
    type.Name("Game", "CrossPromo.Features.AnimateWork");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_workingBehaviour", &AnimateWork::_workingBehaviour);
    type.Field("_loadingAnimator", &AnimateWork::_loadingAnimator);
    type.Field("_isWorkingAnimatorKey", &AnimateWork::_isWorkingAnimatorKey);
}
template struct Registered<AnimateWork>;
