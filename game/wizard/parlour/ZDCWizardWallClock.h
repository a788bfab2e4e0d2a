#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

/// A clock whose hands never rest. At a tap they race round twice and its bird looks out.
class ZDCWizardWallClock : public ZDBehaviour {
public:
    Ref<SceneObject> little, big;  // the hands
    Ref<SpriteRenderer> bird;
    Ref<AudioClip> sound;

protected:
    void Start() override;

private:
    Kit::TapLock racing;

    void HandlePointerDown(Object* sender, Vec2 position);
    void RotateSlowly();

    static void Describe(TypeBuilder<ZDCWizardWallClock>& type);
    friend TypeAccess;
};
