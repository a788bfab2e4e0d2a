#pragma once
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A gramophone that a tap switches on and off.
/// A `RoomTuneDucker` on its object is on while it plays.
class ZDCCassleVelmiraRoomRadio : public ZDInteractive, public IFixture {
public:
    Ref<AudioClip> RadioButtinClick, velmiraRoomGramophoneMusic;
    Ref<ZDEInstantiateParticleSystem> noteParticle;

    int KeptState() const override { return isPlaying; }
    void TakeUpState(int) override { OnPointerDown(nullptr, {}); }

protected:
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Kit::Voice ac;
    bool isPlaying = false;

    static void Describe(TypeBuilder<ZDCCassleVelmiraRoomRadio>& type);
    friend TypeAccess;
};
