#pragma once
#include "game/core/sockets/ISensitive.h"
#include "game/core/sockets/SensitiveType.h"

class ZDDraggableObject;

/// A region that only notices held draggables: a mouth, a flower pot, a cauldron. Its events name the
/// draggable as their sender, where a socket names itself.
class ZDHovering : public ISensitive {
public:
    DelegatePositionedDraggable OnDraggableHoldHover;
    SensitiveType hoverTag;
    DelegatePositionedDraggable OnDraggableDropOverRegion;
    DelegatePositionedDraggable OnDragOverRegion;
    DelegatePositionedDraggable OnDraggableEnterRegion;
    DelegatePositionedDraggable OnDraggableLeaveRegion;

    void DragOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) override;
    void HoldOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) override;
    void DropOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) override;
    void EnterRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) override;
    void LeaveRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) override;

private:
    static void Describe(TypeBuilder<ZDHovering>& type);
    friend TypeAccess;
};
