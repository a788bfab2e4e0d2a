#pragma once
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDHovering;
class ZDSocket;

/// The places of a pet or a pet mannequin where things are worn, and the region where it is fed.
struct PetSocketData {
    Ref<ZDSocket> hat;
    Ref<ZDHovering> mouth;
    Ref<ZDSocket> shoesFront, shoesBack, outfit, neck, glasses;

    static void Describe(TypeBuilder<PetSocketData>& type);
};
