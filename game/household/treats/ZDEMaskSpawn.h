#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Food with a mask baked into it, which falls out at the last bite.
class ZDEMaskSpawn : public ZDBehaviour {
public:
    Ref<ZDDraggableObject> maskToSpawn;  // waits inactive below the food: see Filling.h

    void HandleConsumed(Object* sender);

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<ZDEMaskSpawn>& type);
    friend TypeAccess;
};
