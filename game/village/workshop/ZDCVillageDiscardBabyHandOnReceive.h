#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A mark for a seat. It does nothing.
class ZDCVillageDiscardBabyHandOnReceive : public ZDBehaviour {
private:
    static void Describe(TypeBuilder<ZDCVillageDiscardBabyHandOnReceive>& type);
    friend TypeAccess;
};
