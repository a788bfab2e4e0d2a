#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDEBurner;
class ZDEFlask;
class ZDEInstantiateParticleSystem;

/// A tripod with a burner below and a flask on top. Over a flame the flask smokes, and then bursts and goes back to
/// its start. After a load the sockets receive both again, and the experiment begins anew.
class ZDEStand : public ZDBehaviour {
public:
    Ref<AudioClip> bubblingSound, explosionSound;
    Ref<ZDSocket> underSocket, overSocket;
    Ref<ZDEInstantiateParticleSystem> explosion, smoke;
    Ref<ZDEFlask> flask;
    Ref<ZDEBurner> burner;

    void StartExperiment();
    void StopExperiment();
    void StartSmoke();
    void StopSmoke();
    void Explode();
    void DestroyThis();                     // the flask, not the stand
    void SetSmoke(const ZDEFlask& heated);  // its colour

    void HandleReceivedUnderSocket(Object* sender, ZDDraggableObject* draggable);
    void HandleReceivedOverSocket(Object* sender, ZDDraggableObject* draggable);
    void HandleRemovedUnderSocket(Object* sender, ZDDraggableObject* draggable);
    void HandleRemovedOverSocket(Object* sender, ZDDraggableObject* draggable);
    void HandleSwitchDown(Object* sender, Vec2 position);

protected:
    void Start() override;

private:
    Kit::Voice bubbleAc;

    static void Describe(TypeBuilder<ZDEStand>& type);
    friend TypeAccess;
};
