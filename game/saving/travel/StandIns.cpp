#include "game/saving/travel/StandIns.h"
#include <algorithm>
#include <unordered_set>
#include <utility>
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/spawners/ZDSpawnerBase.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/saving/travel/SharedLists.h"

static bool IsFromLarder(const ZDShareItem& item) {
    Ref<ZDDraggableObject> thing = item.Owner().Get<ZDDraggableObject>();
    return thing && thing->ContainsTagType("Kitchen\\Larder");
}

StandIns::StandIns(ShareFolder& folder) : held(SharedLists(folder).LoadListOfSharedItems(folder.myGameSharableList)) {}

bool StandIns::IsMissing(const ZDShareItem& item) const {
    const ShareInformation& wanted = item.shareInformations;
    for (size_t i = 0; i < held.Count(); ++i)
        if (held[i].IsOfKind(wanted)) return false;
    return true;
}

void StandIns::CopyMissing(const SceneObject& builtContent) {
    std::vector<Ref<ZDSpawnerBase>> spawners;
    builtContent.AllBelow(spawners, Inactive::Include);
    std::unordered_set<int32_t> kinds;
    for (const Ref<ZDSpawnerBase>& spawner : spawners)
        kinds.insert(spawner->blueprintsToSpawn.begin(), spawner->blueprintsToSpawn.end());

    ZDShareItem::List items;
    builtContent.AllBelow(items, Inactive::Include);
    for (const Ref<ZDShareItem>& item : items) {
        if (!item->enabledSharing || !IsMissing(*item)) continue;
        if (!kinds.contains(item->shareInformations.objectID) && !IsFromLarder(*item)) continue;
        SceneObject& holder = SceneObject::Create("StandIn");
        holder.SetActive(false);
        copies.push_back(Stocks::Another(item->Owner(), &holder).Get<ZDShareItem>());
    }
}

void StandIns::FillPools() {
    auto spawners = ZDUtilities::FindAllComponentsOfType<ZDSpawnerBase>(false);
    for (const Ref<ZDShareItem>& copy : copies) {
        Ref<SceneObject> holder = &copy->Place().Parent()->Owner();
        for (const Ref<ZDSpawnerBase>& spawner : spawners)
            if (spawner && spawner->poolTransform) Log::Try([&] { spawner->HandleCreatedObject(copy); }, spawner);
        if (copy && copy->Place().Parent() == &holder->Place() && IsFromLarder(*copy)) forLarder.push_back(copy);
        else DestroyNow(holder);  // with what no spawner wants any more
    }
    copies.clear();
}

void StandIns::FillLarder() {
    for (const Ref<ZDShareItem>& copy : std::exchange(forLarder, {})) {
        if (!copy) continue;
        Ref<SceneObject> holder = &copy->Place().Parent()->Owner();
        const bool isHere =
            std::ranges::any_of(ZDShareItem::FindAllShareItems(Scenes::Active()), [&](const Ref<ZDShareItem>& item) {
                return item != copy && ZDShareItem::IsPresent(item) &&
                       item->shareInformations.IsOfKind(copy->shareInformations);
            });
        if (!isHere) {
            copy->Place().SetParent(nullptr);
            copy->SetActive(true);
            Log::Try([&] { copy->Owner().Get<ZDDraggableObject>()->ResetToInitialPosition(true); }, copy);
        }
        DestroyNow(holder);
    }
}
