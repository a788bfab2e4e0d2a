#pragma once
#include "game/fairy/search/ZDCFairyMiniGameBaseAnimations.h"

/// A hidden pet whose tail swings.
class ZDCFairyTailAnimation : public ZDCFairyMiniGameBaseAnimations {
public:
    Ref<SpriteRenderer> tail;
    float rotation = 0;  // degrees, at the far end of the swing

    void PlayAnimation() override;

private:
    static void Describe(TypeBuilder<ZDCFairyTailAnimation>& type);
    friend TypeAccess;
};
