#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A tool that points at a socket of one type while it is held near it, with sound and particles: a spray at a
/// head, a watering can at a pot. Its picture is drawn pointing to the right. Only its sprites turn.
class ZDELookTo : public ZDInteractive {
public:
    float animateSpeed = 4;
    Ref<AudioClip> sound;  // loops
    Ref<ZDEInstantiateParticleSystem> partInst;
    float pointerUpRotation = 0;  // of the sprites when it is let go
    Vec2 clampRotation{};         // the lowest and the highest aim, in degrees from the level
    SensitiveType socketTag;
    Ref<Transform> circleCastTarget;  // looks for the socket; none: the tool itself
    Vec2 radius{};                    // x: a nearer socket is ignored; y: how far it looks
    bool ignoreSocketChilds = false;  // aims at an occupied socket too; so does the data bag's flag

protected:
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerHold(Object* sender, Vec2 position) override;

private:
    Kit::Voice soundAc{Kit::Voice::Heard::Everywhere};
    float startLerp = 0;  // eases the turn in
    Ref<ZDSocket> currentSocket;
    float defaultRotation = 0;     // of the sprites before they aimed
    bool isStraightening = false;  // on the way back there, so their present angle is no new default

    Ref<ZDSocket> FindSocket(Vec2 finger);
    bool IsOfOtherType(ZDSocket* socket);
    bool IsCovered(ZDSocket& socket, Vec2 finger);
    void Enter(const ZDSocket& socket);
    void Aim(const ZDSocket& socket);
    void Exit();
    void Quieten();
    Routine YStraighten();

    static void Describe(TypeBuilder<ZDELookTo>& type);
    friend TypeAccess;
};
