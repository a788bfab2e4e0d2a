#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Food with a mask baked into it, which falls out at the last bite.
class ZDEMaskSpawn : public ZDBehaviour {
public:
    Ref<ZDDraggableObject> maskToSpawn;  // inactive until then; the next helping fetches the same one back

    void HandleConsumed(Object* sender);

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDEMaskSpawn>& type);
    friend TypeAccess;
};
