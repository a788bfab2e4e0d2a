#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// On a socket: refuses piles that are too high, and lets nothing pile up on what lies in it.
class ZDEStackSocket : public ZDBehaviour {
public:
    int maxNumberOfStack = 0;  // members, without their bottom

    bool ShouldIgnore(ZDDraggableObject* draggable, Vec2 position);
    void HandleReceived(Object* sender, ZDDraggableObject* draggable);
    void HandleRemoved(Object* sender, ZDDraggableObject* draggable);

protected:
    void Wake() override;

private:
    static void Describe(TypeBuilder<ZDEStackSocket>& type);
    friend TypeAccess;
};
