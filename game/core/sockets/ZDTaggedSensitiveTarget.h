#pragma once
#include "game/core/sockets/SensitiveType.h"
#include "game/core/sockets/ZDSensitiveTargetBase.h"

class ZDDraggableObject;
class ZDSocket;

/// Accepts draggables that carry a tag of its own type; they are then placed by that tag instead of
/// the socket's.
class ZDTaggedSensitiveTarget : public ZDSensitiveTargetBase {
public:
    SensitiveType tagName;
    bool discardLast = false;  // holds one object and pushes out the one before
    Ref<ZDSocket> parentSocket;

    bool ValidateDraggable(ZDDraggableObject* draggable, Vec2 pointerPosition) override;

protected:
    void Wake() override;

private:
    void BeforeReceivedObject(Object* socket, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<ZDTaggedSensitiveTarget>& type);
    friend TypeAccess;
};
