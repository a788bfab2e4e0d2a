#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// A skeleton that waves, rolls its eyes and chatters at a tap, for as long as its sound lasts.
class ZDCBasementSkeleton : public Component {
public:
    Ref<AudioClip> skeletonAC;
    Ref<SceneObject> jawObject, leftEyeObject, rightEyeObject, rightArmObject, rightHandObject;

    void ResetAnimation();

protected:
    void Start() override;

private:
    float delay = 0;  // the length of a dance
    bool isPlaying = false, animationON = false;

    void ClickableObject_OnPointerDown(Object* sender, Vec2 position);
    void DancingAnimation();
    Routine WaveAnimation();
    Routine StopAnimation();

    static void Describe(TypeBuilder<ZDCBasementSkeleton>& type);
    friend TypeAccess;
};
