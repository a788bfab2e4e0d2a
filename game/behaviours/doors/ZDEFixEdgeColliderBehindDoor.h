#pragma once
#include "engine/physics/ContactReceiver.h"
#include "game/core/objects/ZDBehaviour.h"

/// On a board behind a door: freezes what has landed on it, so that it stays there when the board is switched off.
/// Of things that land within 0.2 s of each other only the last one is frozen.
class ZDEFixEdgeColliderBehindDoor : public ZDBehaviour, public ContactReceiver {
public:
    void CollisionBegan(const Collision& collision) override;

private:
    Routine YFreeze(Ref<ZDDraggableObject> draggable);

    static void Describe(TypeBuilder<ZDEFixEdgeColliderBehindDoor>& type);
    friend TypeAccess;
};
