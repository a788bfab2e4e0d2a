#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// In a place where no balloon lands, its passengers stand in the room when they arrive, and the bag beside them.
class ArrivalOnFoot : public ZDBehaviour {
protected:
    void Start() override;

private:
    void AfterLoad();  // the first one: the only way into such a place is a flight
    Routine Arrive();

    static void Describe(TypeBuilder<ArrivalOnFoot>& type);
    friend TypeAccess;
};
