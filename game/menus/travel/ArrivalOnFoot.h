#pragma once
#include "engine/scene/RoutineHandle.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDECharacterController;

/// Where no balloon lands, its passengers stand in the room when they arrive, and the bag hangs where this object is.
/// In a location that has a balloon all the same, that one's trips end here when this room is their goal.
class ArrivalOnFoot : public ZDBehaviour {
public:
    static Ref<ArrivalOnFoot> InShownRoom();
    void Arrive();
    void ArriveSoon();  // after a load: what that has replaced goes with its frame

protected:
    void Start() override;

private:
    RoutineHandle arrival;

    void AfterLoad();  // the first one: the only way into such a place is a flight
    Routine WaitAndArrive();
    void ArriveBeforePause(Object* sender);
    void FindRoomFor(ZDECharacterController& doll);

    static void Describe(TypeBuilder<ArrivalOnFoot>& type);
    friend TypeAccess;
};
