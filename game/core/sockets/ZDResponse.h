#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/IResponse.h"

class ZDDraggableObject;
class ZDSocket;

/// Base of behaviours on a socket that react to what the socket does, as ZDInteractive is for what
/// is put into it. Hooks come only while the behaviour is enabled. Overrides of `Wake` and
/// `OnDestroyed` call the base first.
class ZDResponse : public ZDBehaviour {
public:
    // What this behaviour listens to; none when there is none, an error when it is of another type.
    template <class T> Ref<T> GetObject() {
        IResponse* source = EventsObject();
        return source ? &dynamic_cast<T&>(*source) : nullptr;
    }
    Ref<ZDSocket> Socket();

protected:
    void Wake() override;
    void OnDestroyed() override;

    virtual void OnBeforeDiscardObject(Object* sender, ZDDraggableObject* draggable);
    virtual void OnBeforeReceivedObject(Object* sender, ZDDraggableObject* draggable);
    virtual void OnBeforeDestroyEvent(Object* sender);
    virtual void OnDiscardObject(Object* sender, ZDDraggableObject* draggable);
    virtual void OnDraggableOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    virtual void OnDraggableDropOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    virtual void OnDraggableEnterOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    virtual void OnDraggableExitOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    virtual void OnDraggableHoldOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    virtual void OnReceivedObject(Object* sender, ZDDraggableObject* draggable);
    virtual void OnRemovedObject(Object* sender, ZDDraggableObject* draggable);

private:
    Ref<IResponse> eventsObject;

    IResponse* EventsObject();
    template <class F> void EachEvent(F change);

    // What the events hold.
    template <auto hook, class... A> void WhenEnabled(A... arguments) {
        if (IsEnabled()) (this->*hook)(arguments...);
    }

    static void Describe(TypeBuilder<ZDResponse>& type);
    friend TypeAccess;
};
