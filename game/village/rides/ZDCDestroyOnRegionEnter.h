#pragma once
#include "engine/physics/ContactReceiver.h"
#include "game/core/objects/ZDBehaviour.h"

/// A trigger in the sky that takes whatever floats up into it out of play. Thrown things pass.
class ZDCDestroyOnRegionEnter : public ZDBehaviour, public ContactReceiver {
public:
    void TriggerBegan(Collider& own, Collider& other) override;

private:
    static void Describe(TypeBuilder<ZDCDestroyOnRegionEnter>& type);
    friend TypeAccess;
};
