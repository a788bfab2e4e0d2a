#pragma once
#include "game/castle/lounge/ZDCCastleLivingRoomBird.h"

/// The bird that scenes and saves name without a namespace. It hops less far than the castle's own.
class ZDCCastleLivingRoomBird : public Castle::ZDCCastleLivingRoomBird {
protected:
    float HopForce() const override { return 100; }

private:
    static void Describe(TypeBuilder<ZDCCastleLivingRoomBird>& type);
    friend TypeAccess;
};
