#pragma once
#include "game/core/identifiers/ZDIdentifierHolder.h"
#include "game/core/sockets/ZDSensitiveTargetBase.h"

class ZDDraggableObject;

/// Accepts the draggables of one number.
class ZDSimpleSensitiveTarget : public ZDSensitiveTargetBase {
public:
    ZDIdentifierHolder ID;

    bool ValidateDraggable(ZDDraggableObject* draggable, Vec2 pointerPosition) override;

private:
    static void Describe(TypeBuilder<ZDSimpleSensitiveTarget>& type);
    friend TypeAccess;
};
