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
        change(draggable->OnPointerDown, &Self::WhenEnabled<&Self::OnPointerDown, Object*, Vec2>);
        change(draggable->OnPointerDrag, &Self::WhenEnabled<&Self::OnPointerDrag, Object*, Vec2>);
        change(draggable->OnPointerHold, &Self::WhenEnabled<&Self::OnPointerHold, Object*, Vec2>);
        change(draggable->OnPointerUp, &Self::WhenEnabled<&Self::OnPointerUp, Object*, Vec2>);
        change(draggable->OnTapped, &Self::WhenEnabled<&Self::OnTapped, Object*, Vec2>);
        change(draggable->OnOverSocketDrag, &Self::WhenEnabled<&Self::OnOverSocketDrag, Object*, ZDSocket*>);
        change(draggable->OnOverSocketEnter, &Self::WhenEnabled<&Self::OnOverSocketEnter, Object*, ZDSocket*>);
        change(draggable->OnBeforeSocketReceieve, &Self::WhenEnabled<&Self::OnBeforeSocketReceive, Object*, ZDSocket*>);
        change(draggable->OnOverSocketExit, &Self::WhenEnabled<&Self::OnOverSocketExit, Object*, ZDSocket*>);
        change(draggable->OnOverSocketHold, &Self::WhenEnabled<&Self::OnOverSocketHold, Object*, ZDSocket*>);
        change(draggable->OnOverSocketRecieve, &Self::WhenEnabled<&Self::OnOverSocketRecieve, Object*, ZDSocket*>);
        change(draggable->OnOverSocketUp, &Self::WhenEnabled<&Self::OnOverSocketUp, Object*, ZDSocket*>);
        change(draggable->OnRemovedFromSocket, &Self::WhenEnabled<&Self::OnRemovedFromSocket, Object*, ZDSocket*>);
        change(draggable->OnOverHoverDrag, &Self::WhenEnabled<&Self::OnOverHoverDrag, Object*, ZDHovering*>);
        change(draggable->OnOverHoverEnter, &Self::WhenEnabled<&Self::OnOverHoverEnter, Object*, ZDHovering*>);
        change(draggable->OnOverHoverExit, &Self::WhenEnabled<&Self::OnOverHoverExit, Object*, ZDHovering*>);
        change(draggable->OnOverHoverHold, &Self::WhenEnabled<&Self::OnOverHoverHold, Object*, ZDHovering*>);
        change(draggable->OnOverHoverUp, &Self::WhenEnabled<&Self::OnOverHoverUp, Object*, ZDHovering*>);
        change(draggable->OnGroundDroped, &Self::WhenEnabled<&Self::OnGroundDroped, Object*, const Collision&>);
        change(draggable->OnGroundPlaced, &Self::WhenEnabled<&Self::OnGroundPlaced, Object*, Collider*>);
        change(draggable->OnAir, &Self::WhenEnabled<&Self::OnAir, Object*>);
    } else if (auto* clickable = dynamic_cast<ZDClickableObject*>(input)) {
        change(clickable->OnPointerDown, &Self::WhenEnabled<&Self::OnPointerDown, Object*, Vec2>);
        change(clickable->OnPointerHold, &Self::WhenEnabled<&Self::OnPointerHold, Object*, Vec2>);
        change(clickable->OnPointerDrag, &Self::WhenEnabled<&Self::OnPointerDrag, Object*, Vec2>);
        change(clickable->OnPointerUp, &Self::WhenEnabled<&Self::OnPointerUp, Object*, Vec2>);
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

void ZDInteractive::OnPointerUp(Object*, Vec2) {}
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
