#include "game/village/square/ZDCVillageIdleItemsDestroy.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/resting/RightPlace.h"

ZDCVillageIdleItemsDestroy::LeftOver* ZDCVillageIdleItemsDestroy::EntryOf(const Collider& thing) {
    for (LeftOver& entry : leftOvers)
        if (entry.draggable && &entry.draggable->Owner() == &thing.Owner()) return &entry;
    return nullptr;
}

void ZDCVillageIdleItemsDestroy::Note(const Collider& thing) {
    Ref<ZDDraggableObject> draggable = thing.Owner().Get<ZDDraggableObject>();
    if (!draggable || draggable->cameByItself || RightPlace::IsLiving(*draggable)) return;
    if (LeftOver* entry = EntryOf(thing)) entry->hitTime = Clock::Now();
    else leftOvers.push_back({draggable, Clock::Now()});
    SetResting(false);
}

// A thing may become the surface's child only a frame after it hit it, when its entry is gone again.
void ZDCVillageIdleItemsDestroy::CollisionStays(const Collision& collision) {
    if (!EntryOf(collision.other)) Note(collision.other);
}

void ZDCVillageIdleItemsDestroy::Update() {
    for (size_t i = 0; i < leftOvers.size();) {
        LeftOver entry = leftOvers[i];
        bool isHere = entry.draggable && entry.draggable->Place().Parent() == &Place();
        if (isHere && Clock::Now() - entry.hitTime <= destroyDelay) {
            ++i;
            continue;
        }
        leftOvers.erase(leftOvers.begin() + static_cast<long>(i));
        if (isHere) entry.draggable->LeaveIfUnused();
    }
    SetResting(leftOvers.empty());
}

void ZDCVillageIdleItemsDestroy::Describe(TypeBuilder<ZDCVillageIdleItemsDestroy>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageIdleItemsDestroy");
    type.Base<ZDBehaviour, ContactReceiver>();
    type.Field("destroyDelay", &ZDCVillageIdleItemsDestroy::destroyDelay);
}
template struct Registered<ZDCVillageIdleItemsDestroy>;
