#pragma once
#include "engine/physics/ColliderLock.h"
#include "game/core/objects/ZDInteractive.h"

/// A thing too big for one hand: the doll's other hand drops what it holds, and takes nothing meanwhile. Whoever holds
/// somebody on that arm doesn't get it.
/// That hand is never saved as closed, for the doll may travel without the thing.
class ZDETwoHandObject : public ZDInteractive {
protected:
    void Wake() override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;
    void OnDestroyed() override;

private:
    Ref<ZDSocket> otherHand;
    ColliderLock closed;

    bool Ignore(ZDSocket* hand);
    void OpenOtherHand();
    bool MayReceive(ZDSocket* hand, ZDDraggableObject* thing);

    static void Describe(TypeBuilder<ZDETwoHandObject>& type);
    friend TypeAccess;
};
