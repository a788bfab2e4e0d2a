#pragma once
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"

/// A toy scale, beside the socket that is its pan. It weighs nothing: whatever is put on it swings the pointer to
/// an angle drawn by lot.
class ZDEWeight : public ZDBehaviour {
public:
    RComponent rotateThis;  // the pointer's transform

    void HandleReceived(Object* sender, ZDDraggableObject* draggable);
    void HandleRemoved(Object* sender, ZDDraggableObject* draggable);

protected:
    void Start() override;

private:
    Ref<ZDSocket> sock;

    void PointAt(float angle);

    static void Describe(TypeBuilder<ZDEWeight>& type);
    friend TypeAccess;
};
