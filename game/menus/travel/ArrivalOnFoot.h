#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDECharacterController;

/// Where no balloon lands, its passengers stand in the room when they arrive, and the bag hangs where this object is.
class ArrivalOnFoot : public ZDBehaviour {
protected:
    void Start() override;

private:
    void AfterLoad();  // the first one: the only way into such a place is a flight
    Routine Arrive();
    void FindRoomFor(ZDECharacterController& doll);

    static void Describe(TypeBuilder<ArrivalOnFoot>& type);
    friend TypeAccess;
};
