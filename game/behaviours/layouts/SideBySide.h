#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDSocket;

/// Lets each thing in the socket beside it be seen: what comes before another one moves to the nearest gap.
class SideBySide : public ZDBehaviour {
protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;

    void MakeRoom(Object* sender, ZDDraggableObject* thing);

    static void Describe(TypeBuilder<SideBySide>& type);
    friend TypeAccess;
};
