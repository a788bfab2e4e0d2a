#pragma once
#include "game/fairy/search/ZDCFairyMiniGameBaseAnimations.h"

/// A hidden pet that waves both arms and blinks four times.
class ZDCFairyHedgehogAnimation : public ZDCFairyMiniGameBaseAnimations {
public:
    Ref<SpriteRenderer> eyeLids, leftArm, rightArm;

    void PlayAnimation() override;

private:
    Routine BlinkAnimation();

    static void Describe(TypeBuilder<ZDCFairyHedgehogAnimation>& type);
    friend TypeAccess;
};
