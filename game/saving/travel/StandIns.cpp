#include "game/saving/travel/StandIns.h"
#include <map>
#include <random>
#include <unordered_set>
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/spawners/ZDSpawnerBase.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/saving/travel/SharedLists.h"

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
        if (!item->enabledSharing || !kinds.contains(item->shareInformations.objectID) || !IsMissing(*item)) continue;
        SceneObject& holder = SceneObject::Create("StandIn");
        holder.SetActive(false);
        Ref<ZDShareItem> copy = Copy(item->Owner(), &holder).Get<ZDShareItem>();
        copy->Owner().name = item->Owner().name;
        copy->Place().SetScale({1, 1, 1});  // it may have been caught while it grew
        copy->shareInformations.staticObjectID = static_cast<int32_t>(std::random_device()() | 1);
        copies.push_back(copy);
    }
}

void StandIns::FillPools() {
    auto spawners = ZDUtilities::FindAllComponentsOfType<ZDSpawnerBase>(false);
    for (const Ref<ZDShareItem>& copy : copies) {
        Ref<SceneObject> holder = &copy->Place().Parent()->Owner();
        for (const Ref<ZDSpawnerBase>& spawner : spawners)
            if (spawner && spawner->poolTransform) Log::Try([&] { spawner->HandleCreatedObject(copy); }, spawner);
        DestroyNow(holder);  // with what no spawner wants any more
    }
    copies.clear();
}

void StandIns::SendSurplusHome() {
    constexpr size_t Most = 2;  // of a kind: a store has several
    std::map<std::pair<std::string, int32_t>, std::vector<Ref<ZDDraggableObject>>> kinds;
    for (const Ref<ZDShareItem>& item : ZDShareItem::FindAllShareItems(Scenes::Active())) {
        Ref<ZDDraggableObject> thing = item->Owner().Get<ZDDraggableObject>();
        if (ZDShareItem::IsPresent(item) && thing && thing->Owner().IsActiveInHierarchy() && !thing->IsInUse())
            kinds[{item->shareInformations.originGame, item->shareInformations.objectID}].push_back(thing);
    }
    for (const auto& [kind, things] : kinds)
        for (size_t i = 0; i + Most < things.size(); ++i)
            if (things[i]) things[i]->DestroyMe();
}
