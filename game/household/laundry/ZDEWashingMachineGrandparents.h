#pragma once
#include "engine/physics/ColliderLock.h"
#include "game/household/laundry/WashingMachine.h"

class ZDEDoor;

/// The washing machine with a `ZDEDoor`, which ignores taps during a wash.
class ZDEWashingMachineGrandparents : public WashingMachine {
protected:
    void ConnectDoor() override;
    bool IsDoorShut() const override;
    void LockDoor(bool locked) override;
    void CloseDoor() override;

private:
    Ref<ZDEDoor> washDoor;
    ColliderLock doorLock;  // once something has forced the door during a wash

    static void Describe(TypeBuilder<ZDEWashingMachineGrandparents>& type);
    friend TypeAccess;
};
