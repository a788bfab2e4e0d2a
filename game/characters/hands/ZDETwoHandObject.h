#pragma once
#include "engine/physics/ColliderLock.h"
#include "game/core/objects/ZDInteractive.h"

/// A thing too big for one hand: the doll's other hand drops what it holds, and takes nothing meanwhile.
/// That hand is never saved as closed, for the doll may travel without the thing.
class ZDETwoHandObject : public ZDInteractive {
protected:
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;
    void OnDestroyed() override;

private:
    Ref<ZDSocket> otherHand;
    ColliderLock closed;

    void OpenOtherHand();

    static void Describe(TypeBuilder<ZDETwoHandObject>& type);
    friend TypeAccess;
};
