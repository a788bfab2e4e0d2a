#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A figure that swings its wand over at each tap, flips an arrow, and switches a glow of stars on or off.
class ZDCWizardSecretMagician : public Component {
public:
    Ref<Transform> wand, arrow;
    bool isOn = false;
    Ref<ZDEInstantiateParticleSystem> inst;
    Ref<AudioClip> starGlowSound, changeDirectionSound;

protected:
    void Start() override;

private:
    Kit::Voice ac;

    void HandlePointerDown(Object* sender, Vec2 position);
    Routine MoveAnimation();

    static void Describe(TypeBuilder<ZDCWizardSecretMagician>& type);
    friend TypeAccess;
};
