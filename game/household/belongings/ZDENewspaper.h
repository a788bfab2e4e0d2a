#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/sockets/ZDSocketTag.h"

/// Has three looks: lying, in a hand, and spread open in a doll's accessory socket. While it is spread open, the doll's
/// hands are empty and take nothing.
class ZDENewspaper : public ZDInteractive {
public:
    ZDSocketTag inHandRightSock, inHandLeftSock;
    ZDSocketTag inAccessoriesSock;  // its clip plays when the newspaper is carried over such a socket
    Ref<SceneObject> lying, inHand, inAccessories;

    void CheckIfInSocket();
    void InSocket(ZDSocket* socket);
    void SetInHand() { ShowLook(inHand); }
    void SetInAccesories() { ShowLook(inAccessories); }
    void SetLying() { ShowLook(lying); }
    void ToggleHands(ZDSocket* socket, bool enable);

protected:
    void OnPointerUp(Object*, Vec2) override { CheckIfInSocket(); }
    void OnOverSocketRecieve(Object*, ZDSocket* socket) override { InSocket(socket); }
    void OnOverSocketExit(Object*, ZDSocket*) override { SetLying(); }
    void OnOverSocketEnter(Object* sender, ZDSocket* socket) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    std::vector<ZDSocket::KeptFree> busyHands;

    bool IsHand(const ZDSocket& socket) const;
    bool IsAccessory(const ZDSocket& socket) const;
    void ShowLook(SceneObject* look);

    static void Describe(TypeBuilder<ZDENewspaper>& type);
    friend TypeAccess;
};
