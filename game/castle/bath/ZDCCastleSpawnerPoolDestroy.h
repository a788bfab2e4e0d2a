#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDConstantSpawner;

/// Stands beside a constant spawner whose items hand out things of their own, as a roll does its sheets. An item that
/// comes back while some of those are still about waits high above the room, so that only full ones are offered again.
class ZDCCastleSpawnerPoolDestroy : public ZDBehaviour {
protected:
    void Start() override;

private:
    Ref<ZDConstantSpawner> spawner;

    Routine ReleaseStrays();
    void HandleSpawnerDraggableAdded(Object* sender, ZDBehaviour* item);
    void HandleDraggableSpawnerDraggableAdded(Object* sender, ZDBehaviour* innerItem);
    Routine ActivateWithDelay(Ref<SceneObject> object);

    static void Describe(TypeBuilder<ZDCCastleSpawnerPoolDestroy>& type);
    friend TypeAccess;
};
