#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/ZDSocketTag.h"

/// On a piece of fabric: the soft toy that it becomes. One of the two is always hidden inside the other, so that
/// the fabric is not lost for good. Bind `Unpick` to the toy's `OnDestroyEvent`, and the bin gives it back.
class ZDESewingDoll : public ZDBehaviour {
public:
    Ref<ZDDraggableObject> doll;
    ZDSocketTag temp;  // how the toy lies in the fabric's socket

    void SpawnDoll();  // the toy takes the fabric's place
    void Unpick();     // the toy vanishes, and the fabric returns to its start

protected:
    void OnEnabled() override;

private:
    static void Describe(TypeBuilder<ZDESewingDoll>& type);
    friend TypeAccess;
};
