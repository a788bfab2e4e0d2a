#pragma once
#include "game/fairy/search/ZDCFairyMiniGameBaseAnimations.h"

/// A hidden pet whose ears twitch.
class ZDCFairyEarAnimation : public ZDCFairyMiniGameBaseAnimations {
public:
    Ref<SpriteRenderer> ears;

    void PlayAnimation() override;

private:
    static void Describe(TypeBuilder<ZDCFairyEarAnimation>& type);
    friend TypeAccess;
};
