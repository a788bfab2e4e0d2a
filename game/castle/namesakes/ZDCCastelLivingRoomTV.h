#pragma once
#include "game/castle/lounge/ZDCCastelLivingRoomTV.h"

/// The castle's television once more, for scenes and saves that name it without a namespace.
class ZDCCastelLivingRoomTV : public Castle::ZDCCastelLivingRoomTV {
private:
    static void Describe(TypeBuilder<ZDCCastelLivingRoomTV>& type);
    friend TypeAccess;
};
