#pragma once
#include "game/core/identifiers/ZDIdentifierHolder.h"
#include "game/core/sockets/ZDSensitiveTargetBase.h"

/// The place of one particular thing, which finds it from anywhere over the socket.
class ZDEMultipleSocketPositionWithID : public ZDSensitiveTargetBase {
public:
    ZDIdentifierHolder ID;

    bool ValidateDraggable(ZDDraggableObject* draggable, Vec2 pointerPosition) override;

private:
    static void Describe(TypeBuilder<ZDEMultipleSocketPositionWithID>& type);
    friend TypeAccess;
};
