#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A throat spray: it hisses for as long as it is held at a doll's mouth.
class ZDESpray : public ZDBehaviour {
public:
    Ref<AudioClip> spraySound;
    Ref<ZDEInstantiateParticleSystem> particle;

protected:
    void Start() override;

private:
    Ref<ZDDraggableObject> draggable;
    Kit::Voice ac{Kit::Voice::Heard::Everywhere};
    bool wasStarted = false;

    void HandleHoverHold(Object* sender, ZDHovering* hover);
    void HandleHoverExit(Object*, ZDHovering*) { StopSpraying(); }
    void HandlePointerUp(Object*, Vec2) { StopSpraying(); }
    void StopSpraying();

    static void Describe(TypeBuilder<ZDESpray>& type);
    friend TypeAccess;
};
