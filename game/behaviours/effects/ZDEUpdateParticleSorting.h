#pragma once
#include "game/core/objects/IRequireOrderAndLayerUpdate.h"

/// Gives a particle object a sorting group that other code can set like that of a draggable.
class ZDEUpdateParticleSorting : public IRequireOrderAndLayerUpdate {
    static void Describe(TypeBuilder<ZDEUpdateParticleSorting>& type);
    friend TypeAccess;
};
