#pragma once
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickableObject;
class ZDEInstantiateParticleSystem;

/// A shower with a curtain and a tap. Turning the water on draws the curtain, if somebody stands there.
class ZDCWizardShower : public ZDBehaviour {
public:
    RComponent socket;
    float rotateBy = 0;  // whole turns; each tap changes the sign, and it is negative while the water runs
    Ref<ZDClickableObject> waterClickable;    // the tap, upright while it is shut
    Ref<SceneObject> openState, closedState;  // the curtain: each with picture, box and clickable
    Ref<AudioClip> loopSound;

protected:
    void Start() override;

private:
    bool isOpen = true;
    Kit::Voice ac;
    Ref<ZDEInstantiateParticleSystem> particle;

    void OnPointerDown(Object* sender, Vec2 position);
    void WaterClickable_OnPointerDown(Object* sender, Vec2 position);
    void SetCurtainOpen(bool open);
    Vec3 TapAngles() const { return {0, 0, rotateBy < 0 ? 360 * rotateBy : 0}; }

    static void Describe(TypeBuilder<ZDCWizardShower>& type);
    friend TypeAccess;
};
