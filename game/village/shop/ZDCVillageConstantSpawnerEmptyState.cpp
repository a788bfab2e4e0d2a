#include "game/village/shop/ZDCVillageConstantSpawnerEmptyState.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/spawners/ZDConstantSpawner.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

void ZDCVillageConstantSpawnerEmptyState::Start() {
    constantSpawner = Owner().Get<ZDConstantSpawner>();
    if (!constantSpawner) return;
    if (Ref<Transform> target = Kit::At(constantSpawner->spawnTargets, 0)) sr = target->Owner().Get<SpriteRenderer>();
    constantSpawner->OnDraggableSpawned.Add(this,
                                            &ZDCVillageConstantSpawnerEmptyState::ConstantSpawner_OnDraggableSpawned);
    constantSpawner->OnDraggableAdded.Add(this, &ZDCVillageConstantSpawnerEmptyState::ConstantSpawner_OnDraggableAdded);
}

void ZDCVillageConstantSpawnerEmptyState::ConstantSpawner_OnDraggableSpawned(Object*, ZDDraggableObject*) {
    if (constantSpawner->poolTransform->Children().empty())
        CallLater(&ZDCVillageConstantSpawnerEmptyState::EnableSr, 0.5f);
}

void ZDCVillageConstantSpawnerEmptyState::ConstantSpawner_OnDraggableAdded(Object*, ZDBehaviour*) {
    CancelCalls(&ZDCVillageConstantSpawnerEmptyState::EnableSr);
    Kit::Enable(sr, false);
}

void ZDCVillageConstantSpawnerEmptyState::EnableSr() { Kit::Enable(sr); }

void ZDCVillageConstantSpawnerEmptyState::Describe(TypeBuilder<ZDCVillageConstantSpawnerEmptyState>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageConstantSpawnerEmptyState");
    type.Base<Component>();
    type.Method("EnableSr", &ZDCVillageConstantSpawnerEmptyState::EnableSr);
}
template struct Registered<ZDCVillageConstantSpawnerEmptyState>;
