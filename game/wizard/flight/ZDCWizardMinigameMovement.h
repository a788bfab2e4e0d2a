#pragma once
#include "game/core/objects/ZDInteractive.h"

class ZDCWizardMinigameManager;
class ZDClickableObject;

/// A dragon of the flying game. Every tap on the play area gives it the same kick upward; the first one starts the run.
class ZDCWizardMinigameMovement : public ZDInteractive {
public:
    Ref<ZDClickableObject> screenClickable;  // the play area, one for all dragons
    int forceToAdd = 0;                      // an impulse
    bool firstClick = false;                 // the next tap starts the run

    void GetReady();  // hangs still until the first tap
    void Freeze();
    void TakeTaps(bool takes);

protected:
    void Start() override;

private:
    Ref<ZDCWizardMinigameManager> wmanager;

    void HandleTap(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardMinigameMovement>& type);
    friend TypeAccess;
};
