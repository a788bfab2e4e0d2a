#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A moon on a string, which a finger pulls aside. Let go, its body and hinge swing it back, and it sparkles to a tune.
/// Its clickable must not act as background.
class ZDCKingsRoomChildMoon : public ZDInteractive {
public:
    Ref<SceneObject> psPos;  // carries the sparkles
    Ref<AudioClip> velmiraRoomAngelFlute;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;
    Ref<Body> childMoonRb;
    Ref<ZDEInstantiateParticleSystem> particle;
    bool flag = false;  // the tune is playing

    void SetHeld(bool isHeld);
    Routine DelayPointerDown();

    static void Describe(TypeBuilder<ZDCKingsRoomChildMoon>& type);
    friend TypeAccess;
};
