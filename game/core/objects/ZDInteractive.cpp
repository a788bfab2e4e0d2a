#include "game/core/objects/ZDInteractive.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/objects/ZDDraggableObject.h"

IInput* ZDInteractive::EventsObject() {
    if (!eventsObject) eventsObject = Owner().Get<IInput>();
    return eventsObject;
}

Ref<ZDDraggableObject> ZDInteractive::Draggable() { return GetObject<ZDDraggableObject>(); }
Ref<ZDClickableObject> ZDInteractive::Clickable() { return GetObject<ZDClickableObject>(); }

// Calls `change(event, handler)` for every event of the input component, in the order of the hooks.
template <class F> void ZDInteractive::EachEvent(F change) {
    using Self = ZDInteractive;
    IInput* input = EventsObject();
    if (auto* draggable = dynamic_cast<ZDDraggableObject*>(input)) {
        change(draggable->OnPressed, &Self::OnPressedHandler);
        change(draggable->OnPointerDown, &Self::OnPointerDownHandler);
        change(draggable->OnPointerDrag, &Self::OnPointerDragHandler);
        change(draggable->OnPointerHold, &Self::OnPointerHoldHandler);
        change(draggable->OnPointerUp, &Self::OnPointerUpHandler);
        change(draggable->OnTapped, &Self::OnTappedHandler);
        change(draggable->OnOverSocketDrag, &Self::OnOverSocketDragHandler);
        change(draggable->OnOverSocketEnter, &Self::OnOverSocketEnterHandler);
        change(draggable->OnBeforeSocketReceieve, &Self::OnBeforeSocketReceiveHandler);
        change(draggable->OnOverSocketExit, &Self::OnOverSocketExitHandler);
        change(draggable->OnOverSocketHold, &Self::OnOverSocketHoldHandler);
        change(draggable->OnOverSocketRecieve, &Self::OnOverSocketRecieveHandler);
        change(draggable->OnOverSocketUp, &Self::OnOverSocketUpHandler);
        change(draggable->OnRemovedFromSocket, &Self::OnRemovedFromSocketHandler);
        change(draggable->OnOverHoverDrag, &Self::OnOverHoverDragHandler);
        change(draggable->OnOverHoverEnter, &Self::OnOverHoverEnterHandler);
        change(draggable->OnOverHoverExit, &Self::OnOverHoverExitHandler);
        change(draggable->OnOverHoverHold, &Self::OnOverHoverHoldHandler);
        change(draggable->OnOverHoverUp, &Self::OnOverHoverUpHandler);
        change(draggable->OnGroundDroped, &Self::OnGroundDropedHandler);
        change(draggable->OnGroundPlaced, &Self::OnGroundPlacedHandler);
        change(draggable->OnAir, &Self::OnAirHandler);
    } else if (auto* clickable = dynamic_cast<ZDClickableObject*>(input)) {
        change(clickable->OnPointerDown, &Self::OnPointerDownHandler);
        change(clickable->OnPointerHold, &Self::OnPointerHoldHandler);
        change(clickable->OnPointerDrag, &Self::OnPointerDragHandler);
        change(clickable->OnPointerUp, &Self::OnPointerUpHandler);
    }
}

void ZDInteractive::Wake() {
    EachEvent([this](auto& event, auto handler) { event.Add(this, handler); });
}

void ZDInteractive::OnDestroyed() {
    if (eventsObject) EachEvent([this](auto& event, auto handler) { event.Remove(this, handler); });
}

#define FORCE(name, hook, type)                                                                                        \
    void ZDInteractive::name(Object* sender, type what, bool forced) {                                                 \
        if (forced || IsEnabled()) hook(sender, what);                                                                 \
    }
FORCE(ForceOnPointerDown, OnPointerDown, Vec2)
FORCE(ForceOnPointerDragHandler, OnPointerDrag, Vec2)
FORCE(ForceOnOverSocketRecieve, OnOverSocketRecieve, ZDSocket*)
FORCE(ForceOnOverSocketExit, OnOverSocketExit, ZDSocket*)
FORCE(ForceOnOverSocketEnter, OnOverSocketEnter, ZDSocket*)
FORCE(ForceOnBeforeSocketReceive, OnBeforeSocketReceive, ZDSocket*)
FORCE(ForceOnRemovedFromSocket, OnRemovedFromSocket, ZDSocket*)
#undef FORCE

#define HANDLE(hook, type)                                                                                             \
    void ZDInteractive::hook##Handler(Object* sender, type what) {                                                     \
        if (IsEnabled()) hook(sender, what);                                                                           \
    }
HANDLE(OnPointerUp, Vec2)
HANDLE(OnPressed, Vec2)
HANDLE(OnPointerDown, Vec2)
HANDLE(OnPointerHold, Vec2)
HANDLE(OnPointerDrag, Vec2)
HANDLE(OnTapped, Vec2)
HANDLE(OnOverSocketUp, ZDSocket*)
HANDLE(OnOverSocketRecieve, ZDSocket*)
HANDLE(OnOverSocketHold, ZDSocket*)
HANDLE(OnOverSocketExit, ZDSocket*)
HANDLE(OnOverSocketEnter, ZDSocket*)
HANDLE(OnBeforeSocketReceive, ZDSocket*)
HANDLE(OnOverSocketDrag, ZDSocket*)
HANDLE(OnRemovedFromSocket, ZDSocket*)
HANDLE(OnOverHoverUp, ZDHovering*)
HANDLE(OnOverHoverHold, ZDHovering*)
HANDLE(OnOverHoverExit, ZDHovering*)
HANDLE(OnOverHoverEnter, ZDHovering*)
HANDLE(OnOverHoverDrag, ZDHovering*)
HANDLE(OnGroundDroped, const Collision&)
HANDLE(OnGroundPlaced, Collider*)
#undef HANDLE
void ZDInteractive::OnAirHandler(Object* sender) {
    if (IsEnabled()) OnAir(sender);
}

void ZDInteractive::Describe(TypeBuilder<ZDInteractive>& type) {
    type.Name("Game", "Zandrel.Core.ZDInteractive");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDInteractive>;
