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
    template <class T> void FillInteractiveObject(Ref<T>& fill) {  // none until it was looked up
        fill = eventsObject ? GetObject<T>() : nullptr;
    }
    Ref<ZDSocket> Socket();

    // What the events hold: each calls its hook while the behaviour is enabled. Remove one from its event to
    // silence that hook alone.
    void OnBeforeDiscardObjectHandler(Object* sender, ZDDraggableObject* draggable);
    void OnBeforeReceivedObjectHandler(Object* sender, ZDDraggableObject* draggable);
    void OnDestroyEventHandler(Object* sender);
    void OnDiscardObjectHandler(Object* sender, ZDDraggableObject* draggable);
    void OnDraggableDragOverMeHandler(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void OnDraggableDropOverMeHandler(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void OnDraggableEnterOverMeHandler(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void OnDraggableExitOverMeHandler(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void OnDraggableHoldOverMeHandler(Object* sender, ZDDraggableObject* draggable, Vec2 position);
    void OnReceivedObjectHandler(Object* sender, ZDDraggableObject* draggable);
    void OnRemovedObjectHandler(Object* sender, ZDDraggableObject* draggable);

protected:
    void Wake() override;
    void OnDestroyed() override;

    virtual void OnBeforeDiscardObject(Object* sender, ZDDraggableObject* draggable) {}
    virtual void OnBeforeReceivedObject(Object* sender, ZDDraggableObject* draggable) {}
    virtual void OnBeforeDestroyEvent(Object* sender) {}
    virtual void OnDiscardObject(Object* sender, ZDDraggableObject* draggable) {}
    virtual void OnDraggableOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position) {}
    virtual void OnDraggableDropOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position) {}
    virtual void OnDraggableEnterOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position) {}
    virtual void OnDraggableExitOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position) {}
    virtual void OnDraggableHoldOverMe(Object* sender, ZDDraggableObject* draggable, Vec2 position) {}
    virtual void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) {}
    virtual void OnRemovedObject(Object* sender, ZDDraggableObject* draggable) {}

private:
    Ref<IResponse> eventsObject;

    IResponse* EventsObject();
    template <class F> void EachEvent(F change);

    static void Describe(TypeBuilder<ZDResponse>& type);
    friend TypeAccess;
};
