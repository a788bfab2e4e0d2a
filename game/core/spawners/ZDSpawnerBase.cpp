#include "game/core/spawners/ZDSpawnerBase.h"
#include <algorithm>
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/spawners/ZDPoolManager.h"
#include "game/core/utilities/ZDUtilities.h"

namespace {
// What has been inactive from the start has not woken, and so has not told the pool manager of itself.
void MakeKnownToPool(SceneObject& item) {
    if (Ref<ZDIdentifier> identifier = item.Get<ZDIdentifier>()) identifier->Register();
}
}

void ZDSpawnerBase::Wake() {
    ZDSharing::Instance().StartListenLoadObjectFromRestore(this, &ZDSpawnerBase::HandleCreatedObject);
    if (auto pool = ZDPoolManager::Instance()) pool->StartListenToDestroy(this, &ZDSpawnerBase::HandleDestroyObject);
}

void ZDSpawnerBase::OnDestroyed() {
    ZDSharing::Instance().StopListenLoadObjectFromRestore(this, &ZDSpawnerBase::HandleCreatedObject);
    if (auto pool = ZDPoolManager::Instance()) pool->StopListenToDestroy(this, &ZDSpawnerBase::HandleDestroyObject);
}

bool ZDSpawnerBase::Gives(int32_t kind) const { return std::ranges::count(blueprintsToSpawn, kind) > 0; }

void ZDSpawnerBase::FindPool() {
    if (!poolTransform) {
        if (Place().Children().empty())
            throw std::runtime_error("blueprintsTransform could not be auttomaticaly assigned");
        poolTransform = Place().Children().front();
    }
    if (blueprintsToSpawn.empty())
        for (Transform* item : poolTransform->Children())
            if (Ref<ZDIdentifier> identifier = ZDUtilities::GetIdentifier(item->Owner()))
                blueprintsToSpawn.push_back(identifier->ID);
    for (Transform* item : poolTransform->Children()) {
        MakeKnownToPool(item->Owner());
        Stocks::Note(item->Owner());
    }
}

void ZDSpawnerBase::PutPoolToSleep() {
    poolTransform->Owner().SetActive(false);
    for (Transform* item : std::vector(poolTransform->Children())) item->Owner().SetActive(false);
}

std::vector<Ref<SceneObject>> ZDSpawnerBase::PoolItems(int maxCount) {
    auto pool = ZDPoolManager::Instance();
    if (!pool || !poolTransform) return {};
    return pool->GetObjectsFromChild(blueprintsToSpawn, *poolTransform, maxCount);
}

std::vector<Ref<SceneObject>> ZDSpawnerBase::Candidates(int maxCount) {
    std::vector<Ref<SceneObject>> items = PoolItems(maxCount);
    if (items.empty()) GetAvailItems(items);
    return items;
}

void ZDSpawnerBase::Restock() {
    std::vector<Ref<ZDBehaviour>> made;
    for (int32_t kind : blueprintsToSpawn)
        if (SceneObject* item = Stocks::NewOfKind(kind, &poolTransform->Owner())) {
            item->SetActive(false);
            MakeKnownToPool(*item);
            made.push_back(item->Get<ZDBehaviour>());
        }
    if (made.empty()) return;
    SetAvailItemsCount(static_cast<int>(PoolItems().size()));
    for (const Ref<ZDBehaviour>& item : made)
        if (item) OnDraggableAdded.Raise(this, item);
}

bool ZDSpawnerBase::AreManyAbout() const {
    return std::ranges::count_if(
               ZDUtilities::FindAllComponentsOfType<ZDDraggableObject>(false), [&](const auto& thing) {
                   return Gives(thing->IdentifierID()) && thing->Owner().IsActiveInHierarchy() && !thing->IsInUse();
               }) >= ManyAbout;
}

int ZDSpawnerBase::AvailItemsCount() {
    std::vector<Ref<SceneObject>> items;
    if (availItemsCount == NotCounted) availItemsCount = GetAvailItems(items);
    if (availItemsCount == 0) availItemsCount = static_cast<int>(PoolItems().size());
    return availItemsCount;
}

void ZDSpawnerBase::SetAvailItemsCount(int count) {
    if (availItemsCount == 0 && count >= 1) CallOnHaveItemsAgain();
    if (availItemsCount != 0 && count == 0) CallOnRanOutOfItems();
    availItemsCount = count;
}

int ZDSpawnerBase::GetAvailItems(std::vector<Ref<SceneObject>>& array) {
    auto pool = ZDPoolManager::Instance();
    array = pool ? pool->GetObjectsFromList(blueprintsToSpawn) : std::vector<Ref<SceneObject>>();
    return static_cast<int>(array.size());
}

void ZDSpawnerBase::ForceUpdateAvailItemsCount() {
    std::vector<Ref<SceneObject>> items;
    SetAvailItemsCount(GetAvailItems(items));
}

void ZDSpawnerBase::CallOnDraggableSpawned(ZDDraggableObject* draggable) { OnDraggableSpawned.Raise(this, draggable); }
void ZDSpawnerBase::CallOnRanOutOfItems() { OnRanOutOfItems.Raise(this); }
void ZDSpawnerBase::CallOnHaveItemsAgain() { OnHaveItemsAgain.Raise(this); }

int ZDSpawnerBase::TakeIntoPool(ZDBehaviour& item) {
    int others = AvailItemsCount();  // an empty pool counts its children: before this one is among them
    // What was made in place of a thing that somebody kept goes when that comes home, or the pool would fill up.
    auto isTwin = [&](const Transform* child) {
        Ref<ZDIdentifier> twin = child->Owner().Get<ZDIdentifier>();
        return twin && twin->ID == item.IdentifierID() && &child->Owner() != &item.Owner();
    };
    const std::vector<Transform*>& waiting = poolTransform->Children();
    const auto twin = std::ranges::find_if(waiting, isTwin);
    if (twin != waiting.end() &&
        std::ranges::count_if(waiting, isTwin) >= std::ranges::count(blueprintsToSpawn, item.IdentifierID())) {
        DestroyNow(&(*twin)->Owner());
        --others;
    }
    ZDUtilities::SetParent(item, poolTransform);
    return others + 1;
}

bool ZDSpawnerBase::HandleDestroyObject(ZDBehaviour* obj) {
    Ref<ZDIdentifier> identifier = ZDUtilities::GetIdentifier(*obj);
    if (!identifier) {
        Log::Info("Could not find identifier on ", obj);
        return true;
    }
    if (!Gives(identifier->ID)) return true;
    Ref<ZDDraggableObject> draggable = obj->Owner().Get<ZDDraggableObject>();
    if (draggable) draggable->Physics()->PutInPlay();
    SetAvailItemsCount(TakeIntoPool(*obj));
    OnDraggableAdded.Raise(this, obj);
    if (draggable) draggable->SetActive(false);
    return false;
}

void ZDSpawnerBase::HandleCreatedObject(ZDShareItem* shareItem) {
    if (!Gives(shareItem->shareInformations.objectID)) return;
    Ref<ZDDraggableObject> draggable = shareItem->Owner().Get<ZDDraggableObject>();
    if (draggable) draggable->Physics()->PutInPlay();
    int count = TakeIntoPool(*shareItem);
    MakeKnownToPool(shareItem->Owner());
    SetAvailItemsCount(count);
    if (draggable) {
        draggable->SetActive(true);
        if (draggable->Owner().IsActiveInHierarchy()) draggable->ResetToInitialPosition(true);
    }
    shareItem->Owner().SetActive(false);
    availItemsCount = NotCounted;
    availItemsCount = AvailItemsCount();
    OnDraggableAdded.Raise(this, shareItem->Owner().Get<ZDBehaviour>());
}

void ZDSpawnerBase::Describe(TypeBuilder<ZDSpawnerBase>& type) {
    type.Name("Game", "Zandrel.Core.ZDSpawnerBase");
    type.Base<ZDBehaviour>();
    type.Event("OnDraggableSpawned", &ZDSpawnerBase::OnDraggableSpawned);
    type.Event("OnDraggableAdded", &ZDSpawnerBase::OnDraggableAdded);
    type.Event("OnRanOutOfItems", &ZDSpawnerBase::OnRanOutOfItems);
    type.Event("OnHaveItemsAgain", &ZDSpawnerBase::OnHaveItemsAgain);
    type.Field("poolTransform", &ZDSpawnerBase::poolTransform);
    type.Field("blueprintsToSpawn", &ZDSpawnerBase::blueprintsToSpawn);
}
template struct Registered<ZDSpawnerBase>;
