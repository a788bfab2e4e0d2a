#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// A mirror in which, at a tap, an eye blinks and looks around.
class ZDCWizardEyeMirror : public ZDBehaviour {
public:
    Ref<SpriteRenderer> closedEye;
    Ref<SceneObject> normalMirror;  // the plain glass, over the eye
    Ref<SceneObject> eyeBall;
    Ref<AudioClip> sound;

protected:
    void Start() override;

private:
    bool isLooking = false;

    void Clickable_OnPointerDown(Object* sender, Vec2 position);
    Routine MakeAnimation();
    void LookAt(float x, float time, float delay);
    void Rest();

    static void Describe(TypeBuilder<ZDCWizardEyeMirror>& type);
    friend TypeAccess;
};
