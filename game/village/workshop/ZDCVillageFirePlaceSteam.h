#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Marks the steam over a fireplace. It does nothing.
class ZDCVillageFirePlaceSteam : public Component {
private:
    static void Describe(TypeBuilder<ZDCVillageFirePlaceSteam>& type);
    friend TypeAccess;
};
