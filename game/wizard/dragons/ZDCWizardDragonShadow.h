#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A dragon far away that flies to the right, back to the middle, hovers there, and flies on to the left, for ever.
class ZDCWizardDragonShadow : public ZDBehaviour {
public:
    Ref<Transform> leftPoint, rightPoint, middlePoint;
    Ref<SceneObject> dragonShadow;  // drawn facing right

    void DragonLeftMovement();   // from the left point
    void DragonRightMovement();  // from the right point
    void CallMiddleJumping();

protected:
    void Start() override;

private:
    void Fly(const Transform& from, const Transform& to, void (ZDCWizardDragonShadow::*then)());
    Routine MiddleJumping();

    static void Describe(TypeBuilder<ZDCWizardDragonShadow>& type);
    friend TypeAccess;
};
