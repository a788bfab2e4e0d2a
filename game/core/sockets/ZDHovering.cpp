#include "game/core/sockets/ZDHovering.h"
#include "engine/core/TypeBuilder.h"

void ZDHovering::EnterRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    ISensitive::EnterRegion(sender, draggable, position);
    OnDraggableEnterRegion.Raise(sender, draggable, position);
}
void ZDHovering::HoldOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    ISensitive::HoldOverRegion(sender, draggable, position);
    OnDraggableHoldHover.Raise(sender, draggable, position);
}
void ZDHovering::LeaveRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    ISensitive::LeaveRegion(sender, draggable, position);
    OnDraggableLeaveRegion.Raise(sender, draggable, position);
}
void ZDHovering::DragOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    OnDragOverRegion.Raise(sender, draggable, position);
}
void ZDHovering::DropOverRegion(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    OnDraggableDropOverRegion.Raise(sender, draggable, position);
}

void ZDHovering::Describe(TypeBuilder<ZDHovering>& type) {
    type.Name("Game", "Zandrel.Core.ZDHovering");
    type.Base<ISensitive>();
    type.Event("OnDraggableHoldHover", &ZDHovering::OnDraggableHoldHover);
    type.Field("hoverTag", &ZDHovering::hoverTag);
    type.Event("OnDraggableDropOverRegion", &ZDHovering::OnDraggableDropOverRegion);
    type.Event("OnDragOverRegion", &ZDHovering::OnDragOverRegion);
    type.Event("OnDraggableEnterRegion", &ZDHovering::OnDraggableEnterRegion);
    type.Event("OnDraggableLeaveRegion", &ZDHovering::OnDraggableLeaveRegion);
}
template struct Registered<ZDHovering>;
