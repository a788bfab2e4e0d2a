#pragma once
#include "engine/physics/ContactReceiver.h"
#include "game/core/objects/ZDBehaviour.h"

/// A gate of the flying game: a point for the dragon that enters its trigger.
class ZDCWizardMinigameScore : public ZDBehaviour, public ContactReceiver {
public:
    Ref<AudioClip> scoreSound;

    void TriggerBegan(Collider& own, Collider& other) override;

private:
    static void Describe(TypeBuilder<ZDCWizardMinigameScore>& type);
    friend TypeAccess;
};
