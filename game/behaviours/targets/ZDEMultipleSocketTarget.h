#pragma once
#include "game/core/sockets/ZDSensitiveTargetBase.h"

/// One of several places of a socket, such as a hook of a coat rack. It takes any thing while it has room.
class ZDEMultipleSocketTarget : public ZDSensitiveTargetBase {
public:
    int maxAcceptedItems = 1;  // every child counts

    bool ValidateDraggable(ZDDraggableObject* draggable, Vec2 pointerPosition) override;

private:
    static void Describe(TypeBuilder<ZDEMultipleSocketTarget>& type);
    friend TypeAccess;
};
