#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A gramophone that a tap switches on and off. It always starts silent.
/// A `RoomTuneDucker` on its object is on while it plays.
class ZDCCassleVelmiraRoomRadio : public ZDInteractive {
public:
    Ref<AudioClip> RadioButtinClick, velmiraRoomGramophoneMusic;
    Ref<ZDEInstantiateParticleSystem> noteParticle;

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;
    bool isPlaying = false;

    static void Describe(TypeBuilder<ZDCCassleVelmiraRoomRadio>& type);
    friend TypeAccess;
};
