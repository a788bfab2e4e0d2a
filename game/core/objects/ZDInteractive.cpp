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

void ZDInteractive::ForceOnPointerDown(Object* sender, Vec2 position, bool forced) {
    if (forced || IsEnabled()) OnPointerDown(sender, position);
}
void ZDInteractive::ForceOnPointerDragHandler(Object* sender, Vec2 position, bool forced) {
    if (forced || IsEnabled()) OnPointerDrag(sender, position);
}
void ZDInteractive::ForceOnOverSocketRecieve(Object* sender, ZDSocket* socket, bool forced) {
    if (forced || IsEnabled()) OnOverSocketRecieve(sender, socket);
}
void ZDInteractive::ForceOnOverSocketExit(Object* sender, ZDSocket* socket, bool forced) {
    if (forced || IsEnabled()) OnOverSocketExit(sender, socket);
}
void ZDInteractive::ForceOnOverSocketEnter(Object* sender, ZDSocket* socket, bool forced) {
    if (forced || IsEnabled()) OnOverSocketEnter(sender, socket);
}
void ZDInteractive::ForceOnBeforeSocketReceive(Object* sender, ZDSocket* socket, bool forced) {
    if (forced || IsEnabled()) OnBeforeSocketReceive(sender, socket);
}
void ZDInteractive::ForceOnRemovedFromSocket(Object* sender, ZDSocket* socket, bool forced) {
    if (forced || IsEnabled()) OnRemovedFromSocket(sender, socket);
}

void ZDInteractive::OnPointerUpHandler(Object* sender, Vec2 position) {
    if (IsEnabled()) OnPointerUp(sender, position);
}
void ZDInteractive::OnPressedHandler(Object* sender, Vec2 position) {
    if (IsEnabled()) OnPressed(sender, position);
}
void ZDInteractive::OnPointerDownHandler(Object* sender, Vec2 position) {
    if (IsEnabled()) OnPointerDown(sender, position);
}
void ZDInteractive::OnPointerHoldHandler(Object* sender, Vec2 position) {
    if (IsEnabled()) OnPointerHold(sender, position);
}
void ZDInteractive::OnPointerDragHandler(Object* sender, Vec2 position) {
    if (IsEnabled()) OnPointerDrag(sender, position);
}
void ZDInteractive::OnTappedHandler(Object* sender, Vec2 position) {
    if (IsEnabled()) OnTapped(sender, position);
}
void ZDInteractive::OnOverSocketUpHandler(Object* sender, ZDSocket* socket) {
    if (IsEnabled()) OnOverSocketUp(sender, socket);
}
void ZDInteractive::OnOverSocketRecieveHandler(Object* sender, ZDSocket* socket) {
    if (IsEnabled()) OnOverSocketRecieve(sender, socket);
}
void ZDInteractive::OnOverSocketHoldHandler(Object* sender, ZDSocket* socket) {
    if (IsEnabled()) OnOverSocketHold(sender, socket);
}
void ZDInteractive::OnOverSocketExitHandler(Object* sender, ZDSocket* socket) {
    if (IsEnabled()) OnOverSocketExit(sender, socket);
}
void ZDInteractive::OnOverSocketEnterHandler(Object* sender, ZDSocket* socket) {
    if (IsEnabled()) OnOverSocketEnter(sender, socket);
}
void ZDInteractive::OnBeforeSocketReceiveHandler(Object* sender, ZDSocket* socket) {
    if (IsEnabled()) OnBeforeSocketReceive(sender, socket);
}
void ZDInteractive::OnOverSocketDragHandler(Object* sender, ZDSocket* socket) {
    if (IsEnabled()) OnOverSocketDrag(sender, socket);
}
void ZDInteractive::OnRemovedFromSocketHandler(Object* sender, ZDSocket* socket) {
    if (IsEnabled()) OnRemovedFromSocket(sender, socket);
}
void ZDInteractive::OnOverHoverUpHandler(Object* sender, ZDHovering* hover) {
    if (IsEnabled()) OnOverHoverUp(sender, hover);
}
void ZDInteractive::OnOverHoverHoldHandler(Object* sender, ZDHovering* hover) {
    if (IsEnabled()) OnOverHoverHold(sender, hover);
}
void ZDInteractive::OnOverHoverExitHandler(Object* sender, ZDHovering* hover) {
    if (IsEnabled()) OnOverHoverExit(sender, hover);
}
void ZDInteractive::OnOverHoverEnterHandler(Object* sender, ZDHovering* hover) {
    if (IsEnabled()) OnOverHoverEnter(sender, hover);
}
void ZDInteractive::OnOverHoverDragHandler(Object* sender, ZDHovering* hover) {
    if (IsEnabled()) OnOverHoverDrag(sender, hover);
}
void ZDInteractive::OnGroundDropedHandler(Object* sender, const Collision& collision) {
    if (IsEnabled()) OnGroundDroped(sender, collision);
}
void ZDInteractive::OnGroundPlacedHandler(Object* sender, Collider* surface) {
    if (IsEnabled()) OnGroundPlaced(sender, surface);
}
void ZDInteractive::OnAirHandler(Object* sender) {
    if (IsEnabled()) OnAir(sender);
}

void ZDInteractive::OnPointerUp(Object*, Vec2) {}
void ZDInteractive::OnPressed(Object*, Vec2) {}
void ZDInteractive::OnPointerDown(Object*, Vec2) {}
void ZDInteractive::OnPointerHold(Object*, Vec2) {}
void ZDInteractive::OnPointerDrag(Object*, Vec2) {}
void ZDInteractive::OnTapped(Object*, Vec2) {}
void ZDInteractive::OnOverSocketUp(Object*, ZDSocket*) {}
void ZDInteractive::OnOverSocketRecieve(Object*, ZDSocket*) {}
void ZDInteractive::OnOverSocketHold(Object*, ZDSocket*) {}
void ZDInteractive::OnOverSocketExit(Object*, ZDSocket*) {}
void ZDInteractive::OnOverSocketEnter(Object*, ZDSocket*) {}
void ZDInteractive::OnBeforeSocketReceive(Object*, ZDSocket*) {}
void ZDInteractive::OnOverSocketDrag(Object*, ZDSocket*) {}
void ZDInteractive::OnRemovedFromSocket(Object*, ZDSocket*) {}
void ZDInteractive::OnOverHoverUp(Object*, ZDHovering*) {}
void ZDInteractive::OnOverHoverHold(Object*, ZDHovering*) {}
void ZDInteractive::OnOverHoverExit(Object*, ZDHovering*) {}
void ZDInteractive::OnOverHoverEnter(Object*, ZDHovering*) {}
void ZDInteractive::OnOverHoverDrag(Object*, ZDHovering*) {}
void ZDInteractive::OnGroundDroped(Object*, const Collision&) {}
void ZDInteractive::OnGroundPlaced(Object*, Collider*) {}
void ZDInteractive::OnAir(Object*) {}

void ZDInteractive::Describe(TypeBuilder<ZDInteractive>& type) {
    type.Name("Game", "Zandrel.Core.ZDInteractive");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDInteractive>;
