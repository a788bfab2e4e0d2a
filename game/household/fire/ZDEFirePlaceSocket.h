#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDEFire;

/// Lights a fire when the socket on its object receives something. Taking the log out again changes nothing.
class ZDEFirePlaceSocket : public ZDBehaviour {
public:
    Ref<ZDEFire> fire;

protected:
    void Start() override;

private:
    void HandleReceived(Object* sender, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<ZDEFirePlaceSocket>& type);
    friend TypeAccess;
};
