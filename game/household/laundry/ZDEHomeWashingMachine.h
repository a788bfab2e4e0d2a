#pragma once
#include "engine/physics/ColliderLock.h"
#include "game/household/laundry/WashingMachine.h"

class ZDEClickObjectAnimation;

/// The washing machine whose door is a frame animation: shut at frame 0, and out of reach during a wash.
class ZDEHomeWashingMachine : public WashingMachine {
public:
    Ref<BoxCollider> washDoorClosedCollider;

protected:
    void ConnectDoor() override;
    bool IsDoorShut() const override;
    void LockDoor(bool locked) override;
    void CloseDoor() override;

private:
    Ref<ZDEClickObjectAnimation> washDoor;
    ColliderLock doorLock;

    static void Describe(TypeBuilder<ZDEHomeWashingMachine>& type);
    friend TypeAccess;
};
