#pragma once
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDEStackable;

/// On a stackable with a socket of its own, such as a plate: it does not stack while something lies on it,
/// and takes nothing while it lies inside a pile.
class ZDEDisableStackable : public ZDBehaviour {
public:
    // Left out, they are the object's own. That is the way for things whose copies share one identifier.
    RComponent stackable, socket;

    void HandleReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void HandleRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void MySocket_OnBeforeReceivedObject(Object* sender, ZDDraggableObject* draggable);

protected:
    void Start() override;

private:
    Ref<ZDEStackable> myStackable;
    Ref<ZDSocket> mySocket;

    Routine YConnect();

    static void Describe(TypeBuilder<ZDEDisableStackable>& type);
    friend TypeAccess;
};
