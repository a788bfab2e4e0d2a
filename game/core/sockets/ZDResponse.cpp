#include "game/core/sockets/ZDResponse.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sockets/ZDSocket.h"

IResponse* ZDResponse::EventsObject() {
    if (!eventsObject) eventsObject = Owner().Get<IResponse>();
    return eventsObject;
}

Ref<ZDSocket> ZDResponse::Socket() { return GetObject<ZDSocket>(); }

// Calls `change(event, handler)` for every event of the socket, in the order of the hooks.
template <class F> void ZDResponse::EachEvent(F change) {
    using Self = ZDResponse;
    auto* socket = dynamic_cast<ZDSocket*>(EventsObject());
    if (!socket) return;
    change(socket->OnBeforeDiscardObject, &Self::OnBeforeDiscardObjectHandler);
    change(socket->OnBeforeReceivedObject, &Self::OnBeforeReceivedObjectHandler);
    change(socket->OnDestroyEvent, &Self::OnDestroyEventHandler);
    change(socket->OnDiscardObject, &Self::OnDiscardObjectHandler);
    change(socket->OnDraggableDragOverMe, &Self::OnDraggableDragOverMeHandler);
    change(socket->OnDraggableDropOverMe, &Self::OnDraggableDropOverMeHandler);
    change(socket->OnDraggableEnterOverMe, &Self::OnDraggableEnterOverMeHandler);
    change(socket->OnDraggableExitOverMe, &Self::OnDraggableExitOverMeHandler);
    change(socket->OnDraggableHoldOverMe, &Self::OnDraggableHoldOverMeHandler);
    change(socket->OnReceivedObject, &Self::OnReceivedObjectHandler);
    change(socket->OnRemovedObject, &Self::OnRemovedObjectHandler);
}

void ZDResponse::Wake() {
    EachEvent([this](auto& event, auto handler) { event.Add(this, handler); });
}

void ZDResponse::OnDestroyed() {
    if (eventsObject) EachEvent([this](auto& event, auto handler) { event.Remove(this, handler); });
}

void ZDResponse::OnBeforeDiscardObjectHandler(Object* sender, ZDDraggableObject* draggable) {
    if (IsEnabled()) OnBeforeDiscardObject(sender, draggable);
}
void ZDResponse::OnBeforeReceivedObjectHandler(Object* sender, ZDDraggableObject* draggable) {
    if (IsEnabled()) OnBeforeReceivedObject(sender, draggable);
}
void ZDResponse::OnDestroyEventHandler(Object* sender) {
    if (IsEnabled()) OnBeforeDestroyEvent(sender);
}
void ZDResponse::OnDiscardObjectHandler(Object* sender, ZDDraggableObject* draggable) {
    if (IsEnabled()) OnDiscardObject(sender, draggable);
}
void ZDResponse::OnDraggableDragOverMeHandler(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    if (IsEnabled()) OnDraggableOverMe(sender, draggable, position);
}
void ZDResponse::OnDraggableDropOverMeHandler(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    if (IsEnabled()) OnDraggableDropOverMe(sender, draggable, position);
}
void ZDResponse::OnDraggableEnterOverMeHandler(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    if (IsEnabled()) OnDraggableEnterOverMe(sender, draggable, position);
}
void ZDResponse::OnDraggableExitOverMeHandler(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    if (IsEnabled()) OnDraggableExitOverMe(sender, draggable, position);
}
void ZDResponse::OnDraggableHoldOverMeHandler(Object* sender, ZDDraggableObject* draggable, Vec2 position) {
    if (IsEnabled()) OnDraggableHoldOverMe(sender, draggable, position);
}
void ZDResponse::OnReceivedObjectHandler(Object* sender, ZDDraggableObject* draggable) {
    if (IsEnabled()) OnReceivedObject(sender, draggable);
}
void ZDResponse::OnRemovedObjectHandler(Object* sender, ZDDraggableObject* draggable) {
    if (IsEnabled()) OnRemovedObject(sender, draggable);
}

void ZDResponse::Describe(TypeBuilder<ZDResponse>& type) {
    type.Name("Game", "ZDResponse");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDResponse>;
