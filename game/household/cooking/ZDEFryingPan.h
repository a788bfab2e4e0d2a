#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

class ZDSocket;

/// A pan with one look on its hook and another off it. Held over a plate for a second, it slides its fried egg onto it.
class ZDEFryingPan : public ZDInteractive {
public:
    Ref<Transform> hangedState, notHangedState;  // each has two box colliders, as patterns for the pan's own
    ZDSocketTag hangedSocket, stoveSocket;
    ZDSocketTag plateSocket;  // also places the egg there

protected:
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnOverSocketRecieve(Object* sender, ZDSocket* socket) override;
    void OnOverSocketHold(Object* sender, ZDSocket* socket) override;
    void OnOverSocketExit(Object* sender, ZDSocket* socket) override;

private:
    Ref<ZDSocket> tempSock;  // the plate that the egg is about to slide onto

    void ChangeLook(Transform* from, Transform* to);
    void DiscardingEgg();
    void CancelSlide();

    static void Describe(TypeBuilder<ZDEFryingPan>& type);
    friend TypeAccess;
};
