#pragma once
#include "game/fairy/bedroom/BlanketBed.h"

/// One side of the parents' bed. It takes anybody.
class ZDCFairyBeds : public BlanketBed {

    static void Describe(TypeBuilder<ZDCFairyBeds>& type);
    friend TypeAccess;
};
