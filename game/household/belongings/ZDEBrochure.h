#pragma once
#include "game/core/objects/ZDInteractive.h"

/// Marks a draggable as a leaflet. It is carried like any other thing.
class ZDEBrochure : public ZDInteractive {
private:
    static void Describe(TypeBuilder<ZDEBrochure>& type);
    friend TypeAccess;
};
