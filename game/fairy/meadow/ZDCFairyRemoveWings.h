#pragma once
#include "game/core/sockets/ZDResponse.h"
#include "game/kit/Voice.h"

class ZDDraggableObject;
class ZDEInstantiateParticleSystem;

/// A doll that stays in this socket for four seconds loses its wings.
class ZDCFairyRemoveWings : public ZDResponse {
public:
    Ref<ZDEInstantiateParticleSystem> psPos;
    Ref<AudioClip> wingRemoveStepI, wingRemoveStepII;  // at the beginning, and as they vanish

protected:
    void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;
    void OnRemovedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    Kit::Voice ac1, ac2;

    Routine RemoveWings(Ref<ZDDraggableObject> temp);

    static void Describe(TypeBuilder<ZDCFairyRemoveWings>& type);
    friend TypeAccess;
};
