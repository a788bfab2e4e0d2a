#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocket.h"

/// A thing too big for one hand: the doll's other hand drops what it holds, and takes nothing meanwhile.
/// That hand is never saved as closed, for the doll may travel without the thing.
class ZDETwoHandObject : public ZDInteractive {
protected:
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    ZDSocket::KeptFree otherHand;

    static void Describe(TypeBuilder<ZDETwoHandObject>& type);
    friend TypeAccess;
};
