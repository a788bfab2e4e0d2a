#pragma once
#include "game/core/sockets/ZDResponse.h"

class ZDDraggableObject;
class ZDEInstantiateParticleSystem;

/// Plays an effect whenever its socket takes something.
class ZDEPlayParticleSystemOnReceive : public ZDResponse {
public:
    Ref<ZDEInstantiateParticleSystem> psPos;

protected:
    void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    static void Describe(TypeBuilder<ZDEPlayParticleSystemOnReceive>& type);
    friend TypeAccess;
};
