#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"
#include "game/kit/Voice.h"

class ZDECharacterController;
class ZDEInstantiateParticleSystem;

/// Rocks a thing to and fro while some types of socket hold it, as a hand shakes a rattle. It rests while the doll
/// that holds it is parked; when that doll is carried by another, the other one counts.
class ZDEOnReceiveRotation : public ZDInteractive {
public:
    std::vector<SensitiveType> mySockets;
    float myAngle = 30;      // from one end of the swing to the other
    float myDuration = 1;    // of one swing
    float myStartDelay = 0;  // before every swing
    float myEndDelay = 0;    // for so long it goes on after it was taken out or let go
    bool rotateOnHold = false;
    Ref<AudioClip> mySound;  // loops
    float myVolume = 1;
    float myPitch = 1;
    bool isRotating = false;

    void StartRotate();
    void StopRotate(float delay);

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketUp(Object* sender, ZDSocket* socket) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Kit::Voice mySoundController;
    Ref<ZDEInstantiateParticleSystem> ps;
    Ref<ZDECharacterController> character;  // holds the thing
    Ref<ZDECharacterController> followed;   // that doll, or the one that carries it

    Routine YSwing();
    Routine YStop(float delay);
    void SetHeardNearby(bool nearby);
    void Bind();
    void Unbind();
    void Follow(ZDECharacterController* doll);
    void HandleParked(Object* sender);
    void HandleBack(Object* sender);
    void HandleHolderReceived(Object* sender, ZDSocket* socket);
    void HandleHolderRemoved(Object* sender, ZDSocket* socket);

    static void Describe(TypeBuilder<ZDEOnReceiveRotation>& type);
    friend TypeAccess;
};
