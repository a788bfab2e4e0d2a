#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// On a socket: lays what it receives out as a column, of which only the top can be picked up, and closes when
/// it is full. The things need not be stackable.
class ZDEStack : public ZDBehaviour {
public:
    float yPos = 0.1f;  // from one thing to the next
    int socketSize = 5;
    float ymin = 0;  // where the socket begins

    Ref<ZDSocket> Socket() const { return socket; }
    void HandleOnRecieve(Object* sender, ZDDraggableObject* draggable);
    void HandleOnRemove(Object* sender, ZDDraggableObject* draggable);
    void UpdateInput();

protected:
    void Wake() override;

private:
    Ref<ZDSocket> socket;

    void LayOut();

    static void Describe(TypeBuilder<ZDEStack>& type);
    friend TypeAccess;
};
