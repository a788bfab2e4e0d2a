#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDEInstantiateParticleSystem;

/// A dish with a lid. It takes no food while the lid is on, and greets food with a burst in the food's colour.
class ZDEDish : public ZDBehaviour {
public:
    Ref<ZDSocket> cap;  // for the lid
    Ref<ZDSocket> food;
    Ref<ZDEInstantiateParticleSystem> particle;

    void Cap_OnReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void Cap_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void Food_OnReceivedObject(Object* sender, ZDDraggableObject* draggable);

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDEDish>& type);
    friend TypeAccess;
};
