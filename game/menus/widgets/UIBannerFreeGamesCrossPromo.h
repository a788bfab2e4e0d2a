#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Marks the place of a banner for free games. It does nothing itself.
class UIBannerFreeGamesCrossPromo : public Component {
    static void Describe(TypeBuilder<UIBannerFreeGamesCrossPromo>& type);
    friend TypeAccess;
};
