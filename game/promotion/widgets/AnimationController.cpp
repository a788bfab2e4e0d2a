#include "game/promotion/widgets/AnimationController.h"
#include "engine/animation/Animator.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Lists.h"

void AnimationController::Start() {
    anim = Owner().Get<Animator>();
    float interval = animationInterval;
    if (useSoftIntervalRandomiser) interval += Chance().Between(-randomIntervalValue, randomIntervalValue);
    if (!anim) return Log::Error("No Animator Found!", this);
    if (!idleAnimations.empty()) CallRepeatedly(&AnimationController::ChooseRandomAnimation, interval, interval);
}

void AnimationController::ChooseRandomAnimation() { ChooseSpecificAnimation(Kit::AnyOf(idleAnimations)); }
void AnimationController::ChooseSpecificAnimation(const std::string& trigger) { anim->SetTrigger(trigger); }

void AnimationController::Describe(TypeBuilder<AnimationController>& type) {
    type.Name("Game", "CrossPromo.AnimationController");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("idleAnimations", &AnimationController::idleAnimations);
    type.Field("animationInterval", &AnimationController::animationInterval);
    type.Field("randomIntervalValue", &AnimationController::randomIntervalValue);
    type.Field("useSoftIntervalRandomiser", &AnimationController::useSoftIntervalRandomiser);
    type.Method("ChooseRandomAnimation", &AnimationController::ChooseRandomAnimation);
    type.Method("ChooseSpecificAnimation", &AnimationController::ChooseSpecificAnimation);
}
template struct Registered<AnimationController>;
