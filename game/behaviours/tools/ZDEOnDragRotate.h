#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A tool that works on what it is held over, as a brush on hair: over some types of socket it swings and sparkles,
/// and it goes on when it is left in one. While it is dragged it sounds in bursts.
class ZDEOnDragRotate : public ZDInteractive {
public:
    float startDelay = 0;  // before every swing
    float angle = 0;       // from one end of the swing to the other; 0: it does not swing
    float duration = 1;    // of one swing
    int direction = 1;     // of the first swing
    std::vector<SensitiveType> sockets;
    Ref<ZDEInstantiateParticleSystem> iPs;  // always runs; only its emission is switched
    bool playOnPointerDown = true;
    Ref<AudioClip> sound;
    float lengthInPercent = 1;  // of a burst of sound, in seconds
    bool snap = false;          // sticks to the socket's point, until the first burst has ended

    void PlayParticleSystem();
    void StopParticleSystem();
    void PlaySoundController();
    void StopSoundController();
    void StartRotate(ZDSocket* socket);
    void StopRotate(ZDSocket* socket);  // for none, or one of `sockets`
    void StartSnap(ZDSocket* socket);
    void StopSnap() { snap = false; }
    void RefreshSnap() { snap = true; }
    void HandleBeforeSave() { RefreshSnap(); }

protected:
    void Start() override;
    void OnEnabled() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerDrag(Object* sender, Vec2 position) override;
    void OnOverSocketUp(Object* sender, ZDSocket* socket) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;
    void OnBeforeSocketReceive(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    float lastRotation = 0;  // in the world, before the swinging
    float middle = 0;        // of the swing
    bool isRotating = false;
    Kit::Voice soundController;
    Ref<ZDSocket> pointerUpSocket;  // it was let go over this one and is about to be received

    Ref<ParticleSystem> Particles() const;
    void InvokeStopSoundController();
    Routine Rotate();

    static void Describe(TypeBuilder<ZDEOnDragRotate>& type);
    friend TypeAccess;
};
