#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/SensitiveType.h"

class ZDEInstantiateParticleSystem;

/// Plays the effect below a thing while it sits in a socket of a listed type, drawn just above whoever holds it.
class ZDEOnReceiveParticleSystem : public ZDInteractive {
public:
    std::vector<SensitiveType> mySockets;

    void ParentPointerDrag(Object* sender, Vec2 position);
    void UpdateMe(int sortOrder, int sortingLayerID);

protected:
    void Start() override;
    void OnEnabled() override;
    void OnPointerDrag(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDEInstantiateParticleSystem> myPs;
    Ref<ParticleRenderer> myParticleRenderer;
    Ref<ZDDraggableObject> myDraggable, holder;

    static void Describe(TypeBuilder<ZDEOnReceiveParticleSystem>& type);
    friend TypeAccess;
};
