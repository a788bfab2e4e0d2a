#pragma once
#include <vector>
#include "engine/scene/RoutineHandle.h"
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/IFixture.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/TapLock.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;
class ZDSocket;

/// A wheel of firefly jars. A tap turns the next jar over the socket, and an empty flask that is put there is filled.
/// The flask's state machine is told which jar it was ("numberOfParticle") and that it is full ("canShootMissile").
class ZDCFairyTubes : public ZDInteractive, public IFixture {
public:
    RComponent rSocket;
    Ref<Transform> wheel;
    Ref<SpriteRenderer> containers;  // shows the chosen jar
    int circleStates = 3;            // steps in a whole turn
    Ref<AudioClip> sound, pourSound;
    int numberClicked = 0;  // the jar that the next turn shows; flasks are told this number too
    std::vector<Ref<Sprite>> containerSprites;
    std::vector<Ref<ParticleSystem>> containerParticles;

    int KeptState() const override { return numberClicked; }
    void TakeUpState(int) override;

protected:
    void Start() override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    Ref<ZDSocket> sock;
    RoutineHandle particleSystemAdder;
    Kit::Voice ac, pourac;
    Kit::TapLock whileFilling;
    bool isTurning = false;

    void ZDSharing_OnAfterLoad();
    void Attach();
    bool Sock_Ignore_Draggable(ZDDraggableObject* dho, Vec2 position);
    void Sock_OnReceivedObject(Object* sender, ZDDraggableObject* dho);
    void Sock_OnRemovedObject(Object* sender, ZDDraggableObject* dho);
    void ShowJar(int jar);
    float Step() const;  // degrees
    Routine RotateWheel();
    Routine AddParticleSystem(Ref<ZDDraggableObject> dho, float time);

    static void Describe(TypeBuilder<ZDCFairyTubes>& type);
    friend TypeAccess;
};
