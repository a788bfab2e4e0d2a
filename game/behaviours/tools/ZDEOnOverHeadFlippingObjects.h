#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A tool that works on a head while it is held there, as a hair dryer: it faces the head and starts its effect
/// and its sound once for each visit. The picture is drawn pointing to the right, or to the left with `flipIt`.
class ZDEOnOverHeadFlippingObjects : public ZDInteractive {
public:
    Delegate OnPlayParticleSystem;
    bool resetScaleOnMouseUp = false;
    Ref<ParticleSystem> blowingEffect;  // that of `psInst`, if there is one
    Ref<ZDEInstantiateParticleSystem> psInst;
    ZDSocketTag headSocket;
    bool flipIt = false;
    bool soundLoop = false;  // off: the sound plays on when the tool leaves the head
    Ref<AudioClip> sound;
    bool forcedPositionInHand = false;  // mirrored in the left hand, plain in the right
    ZDSocketTag leftHand;
    ZDSocketTag rightHand;

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;

private:
    bool effectIsPlaying = false;  // has started on this visit
    Kit::Voice ac{Kit::Voice::Heard::Everywhere};

    void StartEffect();
    void StopEffect();
    void MirrorPicture(bool mirrored);

    static void Describe(TypeBuilder<ZDEOnOverHeadFlippingObjects>& type);
    friend TypeAccess;
};
