#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// On the socket for a film can's cap: while the cap is on, the reel inside is hidden and no other gets in.
class ZDEFilmCap : public ZDBehaviour {
public:
    Ref<ZDSocket> filmSocket;

protected:
    void Start() override;

private:
    Ref<ZDSocket> capSocket;

    void HandleReceivedObject(Object*, ZDDraggableObject*) { Close(); }
    void HandleRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void Close();

    static void Describe(TypeBuilder<ZDEFilmCap>& type);
    friend TypeAccess;
};
