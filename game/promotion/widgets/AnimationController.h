#pragma once
#include <string>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Sets one of its animator's triggers, by lot, again and again.
class AnimationController : public Component {
public:
    std::vector<std::string> idleAnimations;
    float animationInterval = 2;
    float randomIntervalValue = 0;  // the interval is off by up to so much, drawn once
    bool useSoftIntervalRandomiser = false;

    void ChooseRandomAnimation();
    void ChooseSpecificAnimation(const std::string& trigger);

protected:
    void Start() override;

private:
    Ref<Animator> anim;

    static void Describe(TypeBuilder<AnimationController>& type);
    friend TypeAccess;
};
