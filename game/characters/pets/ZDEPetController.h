#pragma once
#include "game/core/objects/ZDInteractive.h"

/// Marks a draggable as a pet.
class ZDEPetController : public ZDInteractive {
    static void Describe(TypeBuilder<ZDEPetController>& type);
    friend TypeAccess;
};
