#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

/// An eagle that flies a round of four points at a tap. The last point is its perch.
class ZDCWizardEagle : public ZDBehaviour {
public:
    Ref<AudioClip> flySound;
    Ref<SceneObject> leftWing, rightWing;  // hidden at rest
    Ref<Sprite> eagleIdle, eagleFly;
    Ref<Transform> flyHere1, flyHere2, flyHere3, flyHere4;

protected:
    void Start() override;

private:
    Kit::Voice ac;
    bool isFlying = false;

    void Clickable_OnPointerDown(Object* sender, Vec2 position);
    Routine FlyEagle();
    Routine FlapWings();
    void SetFlying(bool flying);
    void Rest();

    static void Describe(TypeBuilder<ZDCWizardEagle>& type);
    friend TypeAccess;
};
