#pragma once
#include "engine/core/math/Color.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A mop that leaves drops where it is dragged over the floor. Its loop is "mopsound" of the sound manager's table.
class ZDEMop : public ZDInteractive {
public:
    Color waterColor;
    Ref<ZDEInstantiateParticleSystem> particle;  // the drops; its place is what touches the floor

    void PlaySound();
    void StopSound();

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDrag(Object* sender, Vec2 position) override;

private:
    Ref<AudioClip> wetLoop;
    Kit::Voice aud;

    void SetHeld(bool held);

    static void Describe(TypeBuilder<ZDEMop>& type);
    friend TypeAccess;
};
