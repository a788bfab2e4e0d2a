#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/ZDSocketTag.h"

/// On a piece of fabric: the pattern of the soft toy that is sewn from it. The fabric itself is back on its shelf at
/// once, as thread and stuffing are. What was sewn ends in the bin.
class ZDESewingDoll : public ZDBehaviour {
public:
    Ref<ZDDraggableObject> doll;  // hidden
    ZDSocketTag temp;             // how the toy lies in the fabric's socket

    void SpawnDoll();      // a toy takes the fabric's place
    void Unpick(Object*);  // for toys that were saved when the cloth still hid inside them, and call this as they leave

protected:
    void OnEnabled() override;

private:
    static void Describe(TypeBuilder<ZDESewingDoll>& type);
    friend TypeAccess;
};
