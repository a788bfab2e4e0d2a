#include "game/castle/bath/ZDCCastleSpawnerPoolDestroy.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/core/spawners/ZDConstantSpawner.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

constexpr float WaitingItemHeight = 100;

// Not "differs": releasing what is in the pool already counts it once more, and the item would wait for ever.
static bool HasItemsOut(ZDClickSpawner& inner) { return inner.AvailItemsCount() < Kit::Count(inner.blueprintsToSpawn); }

void ZDCCastleSpawnerPoolDestroy::Start() {
    if (!Fill(spawner)) return;
    spawner->OnDraggableAdded.Add(this, &ZDCCastleSpawnerPoolDestroy::HandleSpawnerDraggableAdded);
    StartRoutine(ReleaseStrays());
}

// Items that were waiting when the game was saved come back once more, and so are watched again.
Routine ZDCCastleSpawnerPoolDestroy::ReleaseStrays() {
    co_await EndOfFrame();
    Ref<Transform> offered = Kit::At(spawner->spawnTargets, 0);
    for (const Ref<ZDDraggableObject>& item : Owner().AllBelow<ZDDraggableObject>())
        if (item && item->Place().Parent() != offered.Get()) item->DestroyMe();
}

void ZDCCastleSpawnerPoolDestroy::HandleSpawnerDraggableAdded(Object*, ZDBehaviour* item) {
    Ref<ZDClickSpawner> inner = item ? item->Owner().Below<ZDClickSpawner>(Inactive::Include) : nullptr;
    if (!inner) return;
    if (HasItemsOut(*inner)) {
        inner->OnDraggableAdded.AddOnce(this, &ZDCCastleSpawnerPoolDestroy::HandleDraggableSpawnerDraggableAdded);
        item->SetWorldPositionY(WaitingItemHeight);
        ZDUtilities::SetParent(*item, spawner);
        StartRoutine(ActivateWithDelay(&item->Owner()));
        return;
    }
    inner->SetActive(false);
    for (const Ref<SceneObject>& child : inner->poolChildrens)
        if (Ref<ZDDraggableObject> draggable = child ? child->Get<ZDDraggableObject>() : nullptr)
            draggable->DestroyMe();
}

void ZDCCastleSpawnerPoolDestroy::HandleDraggableSpawnerDraggableAdded(Object*, ZDBehaviour* innerItem) {
    Transform* pool = innerItem ? innerItem->Place().Parent() : nullptr;
    Ref<ZDClickSpawner> inner = pool && pool->Parent() ? pool->Parent()->Owner().Get<ZDClickSpawner>() : nullptr;
    if (!inner || HasItemsOut(*inner)) return;
    Log::Info("should be ok", this);
    inner->OnDraggableAdded.Remove(this, &ZDCCastleSpawnerPoolDestroy::HandleDraggableSpawnerDraggableAdded);
    if (Ref<ZDDraggableObject> item = inner->Owner().Above<ZDDraggableObject>()) item->DestroyMe();
}

// The spawner switches the item off after it has told of it, and would hand out any item that is off.
Routine ZDCCastleSpawnerPoolDestroy::ActivateWithDelay(Ref<SceneObject> object) {
    co_await EndOfFrame();
    Kit::Show(object);
}

void ZDCCastleSpawnerPoolDestroy::Describe(TypeBuilder<ZDCCastleSpawnerPoolDestroy>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleSpawnerPoolDestroy");
    type.Base<ZDBehaviour>();
}
template struct Registered<ZDCCastleSpawnerPoolDestroy>;
