#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDSocket;

/// Logs what designers bind to it, and keeps its object at depth 0 once it was let go over a socket.
class CustomScript : public ZDBehaviour {
public:
    Ref<Sprite> sprite;
    bool isIn = false;

    void HandleDrag();
    void HandleSocketEnter(ZDSocket* socket);
    void HandleSocketExit(ZDSocket* socket);
    void HandleSocketUp(ZDSocket* socket);
    void HandleSocketDrag(ZDSocket* socket);
    void HandleGround(Collider* collider);

protected:
    void LateUpdate() override;

private:
    static void Describe(TypeBuilder<CustomScript>& type);
    friend TypeAccess;
};
