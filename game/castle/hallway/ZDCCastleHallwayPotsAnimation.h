#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Marks the hallway's pots and does nothing. Scenes and saves may name it.
class ZDCCastleHallwayPotsAnimation : public Component {
private:
    static void Describe(TypeBuilder<ZDCCastleHallwayPotsAnimation>& type);
    friend TypeAccess;
};
