#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

/// Lines up what the socket beside it holds: things fill a row of slots from the front, and move up when one leaves.
class ZDEOrderedSocketPositions : public ZDBehaviour {
public:
    std::vector<Ref<Transform>> positions;  // a slot with any child is taken

    void OrderObjects();

protected:
    void Start() override;

private:
    Ref<ZDSocket> socket;

    void HandleReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void Socket_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void FindPlace(ZDDraggableObject* draggable);
    static bool PlaceObject(ZDDraggableObject* draggable, Transform* slot);  // false when the slot is taken

    static void Describe(TypeBuilder<ZDEOrderedSocketPositions>& type);
    friend TypeAccess;
};
