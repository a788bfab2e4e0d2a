#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/ZDSocket.h"

/// While its thing is in one of the `placementSockets` of a doll or mannequin, their `disableSockets` are empty
/// and switched off: hands in a muff hold nothing.
class ZDECharacterSocketLimiter : public ZDBehaviour {
public:
    std::vector<SensitiveType> placementSockets, disableSockets;

    void Draggable_OnOverSocketRecieve(Object* sender, ZDSocket* socket);
    void Draggable_OnRemovedFromSocket(Object* sender, ZDSocket* socket);
    void ToggleSockets(ZDSocket* socket, bool enable);

protected:
    void Start() override;

private:
    Ref<ZDDraggableObject> _draggable;
    std::vector<ZDSocket::KeptFree> keptFree;

    static void Describe(TypeBuilder<ZDECharacterSocketLimiter>& type);
    friend TypeAccess;
};
