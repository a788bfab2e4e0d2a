#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/TapLock.h"

/// A mushroom that bounces, sounds its note and puffs out an effect.
class ZDCWizardMelodyMushroom : public ZDBehaviour {
public:
    Ref<SceneObject> psBlueprint;
    Ref<AudioClip> sound;
    Ref<Transform> psPos;  // where the effect appears

protected:
    void Start() override;

private:
    Ref<SpriteRenderer> sr;
    Vec3 restingScale;
    Kit::TapLock bouncing;

    void HandlePointerDown(Object* sender, Vec2 position);
    void EnableBc2d() { bouncing = {}; }
    void Rest();

    static void Describe(TypeBuilder<ZDCWizardMelodyMushroom>& type);
    friend TypeAccess;
};
