#pragma once
#include "game/core/objects/ZDInteractive.h"

/// Marks a plaster cast, which is drawn against the outfit as shoes are.
class ZDELegCast : public ZDInteractive {
    static void Describe(TypeBuilder<ZDELegCast>& type);
    friend TypeAccess;
};
