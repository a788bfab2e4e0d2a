#pragma once
#include "engine/physics/ContactReceiver.h"
#include "game/core/objects/ZDBehaviour.h"

/// A trigger left of the flying game that sends whatever slides into it back to the right. The collider's name says
/// what it is: with "obs" a part of an obstacle, with "floor" a part of the ground, otherwise a cloud. Only one
/// collider of each thing may reach it.
class ZDCWizardResetCloudPos : public ZDBehaviour, public ContactReceiver {
public:
    void TriggerBegan(Collider& own, Collider& other) override;

private:
    Routine CheckFarestObstacle(Ref<SceneObject> obstacle);
    Routine MoveAgainCloud(Ref<SceneObject> cloud);
    Routine MoveAgainObstacle(Ref<SceneObject> obstacle);

    static void Describe(TypeBuilder<ZDCWizardResetCloudPos>& type);
    friend TypeAccess;
};
