#pragma once
#include "engine/physics/ContactReceiver.h"
#include "game/core/objects/ZDBehaviour.h"

/// A trigger that ends a run of the flying game: the ground, or an obstacle.
class ZDCWizardBottomCollider : public ZDBehaviour, public ContactReceiver {
public:
    Ref<AudioClip> deadSOund;
    bool stopDragon = false;  // holds the dragon where it enters, or else it falls on

    void TriggerBegan(Collider& own, Collider& other) override;

private:
    static void Describe(TypeBuilder<ZDCWizardBottomCollider>& type);
    friend TypeAccess;
};
