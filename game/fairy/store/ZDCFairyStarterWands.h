#pragma once
#include <vector>
#include "game/core/sockets/ZDResponse.h"

class ZDDraggableObject;
class ZDSocket;

/// A rack of wands to take away: a place whose wand was taken elsewhere accepts nothing from a finger again.
class ZDCFairyStarterWands : public ZDResponse {
public:
    std::vector<Ref<ZDSocket>> wandSockets;

protected:
    void Start() override;

private:
    struct Taken {
        Ref<ZDDraggableObject> wand;
        Ref<ZDSocket> place;
    };
    std::vector<Taken> taken;  // by fingers that still hold them

    void Sock_OnReceivedObject(Object* place, ZDDraggableObject* wand);
    void Sock_OnRemovedObject(Object* sender, ZDDraggableObject* wand);
    void ShutEmptyPlaces(Object* wand, Vec2 position);

    static void Describe(TypeBuilder<ZDCFairyStarterWands>& type);
    friend TypeAccess;
};
