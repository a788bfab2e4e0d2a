#pragma once
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDConstantSpawner;
class ZDDraggableObject;

/// Moves a fire onto each thing that a spawner hands out, and lets fingers take that thing.
class ZDEConstantSpawnerFireExtesion : public ZDBehaviour {
public:
    Ref<ZDConstantSpawner> constSpawner;
    bool needsFire = false;
    RSceneObject fire;

protected:
    void Start() override;

private:
    void HandleDraggable(Object* sender, ZDDraggableObject* spawned);

    static void Describe(TypeBuilder<ZDEConstantSpawnerFireExtesion>& type);
    friend TypeAccess;
};
