#include "game/core/spawners/ZDSpawnerBase.h"
#include <algorithm>
#include <stdexcept>
#include <utility>
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/core/objects/ZDSprites.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/spawners/ZDPoolManager.h"
#include "game/core/utilities/ZDUtilities.h"

void ZDSpawnerBase::Wake() {
    ZDSharing::Instance().StartListenLoadObjectFromRestore(this, &ZDSpawnerBase::HandleCreatedObject);
    if (auto pool = ZDPoolManager::Instance()) pool->StartListenToDestroy(this, &ZDSpawnerBase::HandleDestroyObject);
    FindPool();
}

bool ZDSpawnerBase::Gives(int32_t kind) const { return std::ranges::count(blueprintsToSpawn, kind) > 0; }

void ZDSpawnerBase::FindPool() {
    if (!poolTransform) {
        if (Place().Children().empty())
            throw std::runtime_error("blueprintsTransform could not be auttomaticaly assigned");
        poolTransform = Place().Children().front();
    }
    const bool givesAll = blueprintsToSpawn.empty();
    for (Transform* item : poolTransform->Children()) {
        if (Ref<ZDIdentifier> identifier = ZDUtilities::GetIdentifier(item->Owner())) {
            identifier->Register();  // what sleeps from the start does not tell of itself
            if (givesAll) blueprintsToSpawn.push_back(identifier->ID);
        }
        Stocks::Note(item->Owner());
        poolChildrens.push_back(&item->Owner());
    }
}

void ZDSpawnerBase::Prepare() {
    if (blueprintsToSpawn.empty()) Log::Error("There are no items to pool from!", &Owner());
    else if (lastSpawned == NothingYet) lastSpawned = blueprintsToSpawn.front();
    TimeBetweenSpawnsStart = std::min(TimeBetweenSpawnsStart, TimeBetweenSpawnsEnd);
    WaitUntilFull();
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

Ref<ZDDraggableObject> ZDSpawnerBase::TakeOut(const std::vector<Ref<SceneObject>>& candidates, Transform& target,
                                              bool isLaidOut) {
    if (candidates.empty()) return nullptr;
    const int count = static_cast<int>(candidates.size());
    Ref<ZDDraggableObject> item =
        candidates[randomItem ? static_cast<size_t>(Chance().Below(0, count)) : 0]->Get<ZDDraggableObject>();
    if (!item) return nullptr;
    lastSpawned = item->IdentifierID();
    item->SetActive(true);
    item->Place().SetParent(&target, Keep::World);
    item->Place().SetPosition({});
    item->Physics()->SetKinematic(true);

    bool isRefused = false;
    if (Ref<ZDSocket> socket = &target == &Place() ? nullptr : target.Owner().Get<ZDSocket>()) {
        if (isLaidOut) item->SetWorldPosition({item->startXPos, item->startYPos});
        if (const ZDSocketTag* tag = item->ContainsSocketTag(socket->socketTag))
            isRefused = !socket->Receive(item, tag, !isLaidOut) && item && item->Place().Parent() == &target;
        else
            Log::Info(target.Text() + " can not go in this socket because it dosen't have " + socket->socketTag.name,
                      this);
    }
    if (!Owner().Above<ZDSprites>()) item->UpdateSorting(sortOrder, layer);
    if (isRefused && !isLaidOut) item->BeginDrop();
    SetAvailItemsCount(count - 1);
    WaitUntilFull();
    isBare = !isLaidOut;
    return item;
}

void ZDSpawnerBase::WaitUntilFull() {
    CancelCalls(&ZDSpawnerBase::FillUp);
    CallRepeatedly(&ZDSpawnerBase::FillUp, SecondsEmpty, SecondsEmpty);
}

// Not just when a child has taken the last one.
void ZDSpawnerBase::FillUp() {
    const bool isEmpty = std::ranges::none_of(poolTransform->Children(), [&](const Transform* item) {
        Ref<ZDIdentifier> identifier = item->Owner().Get<ZDIdentifier>();
        return identifier && Gives(identifier->ID);
    });
    const bool wasBare = std::exchange(isBare, !spawnAfterOldDestroyed && isEmpty && HasRoom());
    if (wasBare && isBare) Restock();
}

void ZDSpawnerBase::Restock() {
    for (int32_t kind : blueprintsToSpawn)
        if (Ref<SceneObject> item = Stocks::NewOfKind(kind, &poolTransform->Owner())) {
            item->SetActive(false);
            item->Get<ZDIdentifier>()->Register();
            SetAvailItemsCount(static_cast<int>(PoolItems().size()));
            OnDraggableAdded.Raise(this, item->Get<ZDBehaviour>());
        }
}

bool ZDSpawnerBase::AreManyAbout(int many) const {
    return std::ranges::count_if(
               ZDUtilities::FindAllComponentsOfType<ZDDraggableObject>(false), [&](const auto& thing) {
                   return Gives(thing->IdentifierID()) && thing->Owner().IsActiveInHierarchy() && !thing->IsInUse();
               }) >= many;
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

void ZDSpawnerBase::TakeIntoPool(ZDBehaviour& item) {
    int count = AvailItemsCount() + 1;  // an empty pool counts its children: before this one is among them
    const int32_t kind = item.IdentifierID();
    const std::vector<int32_t> places(static_cast<size_t>(std::ranges::count(blueprintsToSpawn, kind)), kind);
    const auto waiting = ZDPoolManager::Instance()->GetObjectsFromChild(places, *poolTransform);
    if (waiting.size() == places.size() && std::ranges::count(waiting, Ref(&item.Owner())) == 0) {
        CallLater(&ZDSpawnerBase::ClearSurplus, 0);  // once it is known whose pool keeps it
        --count;
    }
    ZDUtilities::SetParent(item, poolTransform);
    item.Place().SetIndex(0);
    item.Owner().Get<ZDIdentifier>()->Register();
    SetAvailItemsCount(count);
}

// What was made in place of a thing that somebody kept goes when that has come home, or the pool would fill up.
void ZDSpawnerBase::ClearSurplus() {
    const std::vector<Ref<SceneObject>> kept = PoolItems();
    for (Transform* item : std::vector(poolTransform->Children()))
        if (Ref<ZDIdentifier> identifier = item->Owner().Get<ZDIdentifier>();
            identifier && Gives(identifier->ID) && std::ranges::count(kept, Ref(&item->Owner())) == 0)
            DestroyNow(&item->Owner());
}

bool ZDSpawnerBase::HandleDestroyObject(ZDBehaviour* obj) {
    Ref<ZDIdentifier> identifier = ZDUtilities::GetIdentifier(*obj);
    if (!identifier) Log::Info("Could not find identifier on ", obj);
    if (!identifier || !Gives(identifier->ID)) return true;
    TakeIntoPool(*obj);
    OnDraggableAdded.Raise(this, obj);
    if (identifier) identifier->Owner().SetActive(false);
    return false;
}

void ZDSpawnerBase::HandleCreatedObject(ZDShareItem* shareItem) {
    if (!Gives(shareItem->shareInformations.objectID)) return;
    Ref<ZDDraggableObject> draggable = shareItem->Owner().Get<ZDDraggableObject>();
    if (draggable) draggable->Physics()->PutInPlay();
    TakeIntoPool(*shareItem);
    if (draggable) {
        draggable->SetActive(true);
        if (draggable->Owner().IsActiveInHierarchy()) draggable->ResetToInitialPosition(true);
    }
    shareItem->SetActive(false);
    availItemsCount = NotCounted;
    OnDraggableAdded.Raise(this, shareItem);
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
    type.Field("randomItem", &ZDSpawnerBase::randomItem);
    type.Field("TimeBetweenSpawnsStart", &ZDSpawnerBase::TimeBetweenSpawnsStart);
    type.Field("TimeBetweenSpawnsEnd", &ZDSpawnerBase::TimeBetweenSpawnsEnd);
    type.Field("lastSpawned", &ZDSpawnerBase::lastSpawned);
    type.Field("spawnAfterOldDestroyed", &ZDSpawnerBase::spawnAfterOldDestroyed);
    type.Field("layer", &ZDSpawnerBase::layer);
    type.Field("sortOrder", &ZDSpawnerBase::sortOrder);
}
template struct Registered<ZDSpawnerBase>;

void Describe(TypeBuilder<SpriteLayer>& type) {
    type.Name("Game", "Zandrel.Core.SpriteLayer");
    type.Choice("S_INTERACTIVE", SpriteLayer::S_INTERACTIVE);
    type.Choice("S_DRAGGABLE", SpriteLayer::S_DRAGGABLE);
    type.Choice("Default", SpriteLayer::Default);
}
template struct Registered<SpriteLayer>;
