#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A butterfly that a tap sends on a winding flight through the room. Ten seconds after it has landed it is back in its
/// cocoon. Both belong among a room's fixed things: a save would keep the place it has reached as its home.
class ZDCFairyKidButterfly : public ZDInteractive {
public:
    Vec2 minMaxX{}, minMaxY{};  // where it flies, in the world
    Ref<Transform> butterflyExit;
    Vec2 startPos{};
    Ref<ZDEInstantiateParticleSystem> psPos, psPos2;
    Ref<SceneObject> cocoon;
    Ref<AudioClip> sound;

protected:
    void Start() override { startPos = WorldPosition(); }
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;
    Kit::TapLock lock;

    Routine FlyAnimation();
    void ReturnToCocoon();

    static void Describe(TypeBuilder<ZDCFairyKidButterfly>& type);
    friend TypeAccess;
};
