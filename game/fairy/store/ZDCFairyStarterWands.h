#pragma once
#include <vector>
#include "game/core/sockets/ZDResponse.h"

class ZDDraggableObject;
class ZDSocket;

/// A rack of wands to take away: a place whose wand was taken accepts nothing from a finger again.
class ZDCFairyStarterWands : public ZDResponse {
public:
    std::vector<Ref<ZDSocket>> wandSockets;

protected:
    void Start() override;

private:
    void Sock_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<ZDCFairyStarterWands>& type);
    friend TypeAccess;
};
