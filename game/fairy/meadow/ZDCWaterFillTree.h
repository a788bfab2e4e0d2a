#pragma once
#include "engine/core/math/Color.h"
#include "engine/scene/RoutineHandle.h"
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDInteractive.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;
class ZDECup;
class ZDEInstantiateParticleSystem;
class ZDSocket;

/// A tree that fills a cup in its socket with a drink of its own colour.
class ZDCWaterFillTree : public ZDInteractive {
public:
    RComponent rSocket;
    Color fillColor;
    Ref<ZDEInstantiateParticleSystem> topPPos, botPPos;  // water at the spout, and at the cup
    Ref<AudioClip> sound;

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;
    RoutineHandle fillingRoutine;
    Kit::Voice ac;

    void ZDSharing_OnAfterLoad();
    void Socket_OnReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void Socket_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    Routine FillCup(Ref<ZDECup> tempCup);

    static void Describe(TypeBuilder<ZDCWaterFillTree>& type);
    friend TypeAccess;
};
