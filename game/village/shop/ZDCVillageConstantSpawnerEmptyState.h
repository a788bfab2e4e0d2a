#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDBehaviour;
class ZDConstantSpawner;
class ZDDraggableObject;

/// Beside a constant spawner: shows the picture on its first spawn target while the pool has nothing more to give.
class ZDCVillageConstantSpawnerEmptyState : public Component {
public:
    void EnableSr();

protected:
    void Start() override;

private:
    Ref<ZDConstantSpawner> constantSpawner;
    Ref<SpriteRenderer> sr;

    void ConstantSpawner_OnDraggableSpawned(Object* sender, ZDDraggableObject* draggable);
    void ConstantSpawner_OnDraggableAdded(Object* sender, ZDBehaviour* added);

    static void Describe(TypeBuilder<ZDCVillageConstantSpawnerEmptyState>& type);
    friend TypeAccess;
};
