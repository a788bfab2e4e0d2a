#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// An egg that a tap hatches; its `ZDCFairyTreeBird` makes it whole again. Both stand outside a room's saved part,
/// so that every game begins with a whole egg.
class ZDCFairyTreeEgg : public ZDInteractive {
public:
    Ref<SceneObject> bird, crackedegg;  // inactive until then
    Ref<ZDEInstantiateParticleSystem> psPos;
    Ref<AudioClip> sound;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;

    static void Describe(TypeBuilder<ZDCFairyTreeEgg>& type);
    friend TypeAccess;
};
