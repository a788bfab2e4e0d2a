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
    change(socket->OnBeforeDiscardObject,
           &Self::WhenEnabled<&Self::OnBeforeDiscardObject, Object*, ZDDraggableObject*>);
    change(socket->OnBeforeReceivedObject,
           &Self::WhenEnabled<&Self::OnBeforeReceivedObject, Object*, ZDDraggableObject*>);
    change(socket->OnDestroyEvent, &Self::WhenEnabled<&Self::OnBeforeDestroyEvent, Object*>);
    change(socket->OnDiscardObject, &Self::WhenEnabled<&Self::OnDiscardObject, Object*, ZDDraggableObject*>);
    change(socket->OnDraggableDragOverMe,
           &Self::WhenEnabled<&Self::OnDraggableOverMe, Object*, ZDDraggableObject*, Vec2>);
    change(socket->OnDraggableDropOverMe,
           &Self::WhenEnabled<&Self::OnDraggableDropOverMe, Object*, ZDDraggableObject*, Vec2>);
    change(socket->OnDraggableEnterOverMe,
           &Self::WhenEnabled<&Self::OnDraggableEnterOverMe, Object*, ZDDraggableObject*, Vec2>);
    change(socket->OnDraggableExitOverMe,
           &Self::WhenEnabled<&Self::OnDraggableExitOverMe, Object*, ZDDraggableObject*, Vec2>);
    change(socket->OnDraggableHoldOverMe,
           &Self::WhenEnabled<&Self::OnDraggableHoldOverMe, Object*, ZDDraggableObject*, Vec2>);
    change(socket->OnReceivedObject, &Self::WhenEnabled<&Self::OnReceivedObject, Object*, ZDDraggableObject*>);
    change(socket->OnRemovedObject, &Self::WhenEnabled<&Self::OnRemovedObject, Object*, ZDDraggableObject*>);
}

void ZDResponse::Wake() {
    EachEvent([this](auto& event, auto handler) { event.Add(this, handler); });
}

void ZDResponse::OnDestroyed() {
    if (eventsObject) EachEvent([this](auto& event, auto handler) { event.Remove(this, handler); });
}

void ZDResponse::OnBeforeDiscardObject(Object*, ZDDraggableObject*) {}
void ZDResponse::OnBeforeReceivedObject(Object*, ZDDraggableObject*) {}
void ZDResponse::OnBeforeDestroyEvent(Object*) {}
void ZDResponse::OnDiscardObject(Object*, ZDDraggableObject*) {}
void ZDResponse::OnDraggableOverMe(Object*, ZDDraggableObject*, Vec2) {}
void ZDResponse::OnDraggableDropOverMe(Object*, ZDDraggableObject*, Vec2) {}
void ZDResponse::OnDraggableEnterOverMe(Object*, ZDDraggableObject*, Vec2) {}
void ZDResponse::OnDraggableExitOverMe(Object*, ZDDraggableObject*, Vec2) {}
void ZDResponse::OnDraggableHoldOverMe(Object*, ZDDraggableObject*, Vec2) {}
void ZDResponse::OnReceivedObject(Object*, ZDDraggableObject*) {}
void ZDResponse::OnRemovedObject(Object*, ZDDraggableObject*) {}

void ZDResponse::Describe(TypeBuilder<ZDResponse>& type) {
    type.Name("Game", "ZDResponse");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDResponse>;

void Describe(TypeBuilder<IResponse>& type) { type.Name("Game", "IResponse"); }
