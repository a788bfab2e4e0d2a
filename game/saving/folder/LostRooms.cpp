#include "game/saving/folder/LostRooms.h"
#include <algorithm>
#include <unordered_set>
#include <utility>
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/world/ZDRoom.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/saving/travel/SharedLists.h"
#include "game/serialization/graph/DeserializationTree.h"

namespace {
using Things = std::vector<Ref<ZDDraggableObject>>;

Things ThingsIn(const LostRooms::Rooms& rooms) {
    Things all, below;
    for (const Ref<SceneObject>& room : rooms) {
        if (room) room->AllBelow(below, Inactive::Include);
        all.insert(all.end(), below.begin(), below.end());
        below.clear();
    }
    return all;
}

/// Who is there, by what tells one from another: in all places, or in this one for what travels nowhere.
class Present {
public:
    explicit Present(const LostRooms::Rooms& trees) { Add(trees); }

    void Add(const LostRooms::Rooms& trees) {
        items.Add(ListOfSharedItems(ZDShareItem::FindAllShareItems(trees)));
        for (const Ref<ZDDraggableObject>& thing : ThingsIn(trees))
            if (!thing->Owner().Get<ZDShareItem>()) numbers.insert(thing->IdentifierID());
    }
    bool Has(const ZDDraggableObject& thing) {
        if (const Ref<ZDShareItem> item = thing.Owner().Get<ZDShareItem>())
            return items.ContainsBlueprint(item->shareInformations);
        return thing.IdentifierID() != 0 && numbers.contains(thing.IdentifierID());
    }
    bool Has(const ShareInformation& identity) { return items.ContainsBlueprint(identity); }

private:
    ListOfSharedItems items;
    std::unordered_set<int32_t> numbers;
};

LostRooms::Rooms AllRooms() {
    LostRooms::Rooms all;
    for (const Ref<ZDRoom>& room : ZDRoom::rooms)
        if (room && room->SaveHierarchy) all.push_back(room->SaveHierarchy);
    return all;
}
}

LostRooms::~LostRooms() {
    for (const Ref<SceneObject>& likeness : missing) DestroyNow(likeness);
}

// The own list names what was here when the place was last saved, and what another place has lost since.
void LostRooms::KeepMissing(const Rooms& saved) {
    Present present(saved);
    ListOfSharedItems held = SharedLists(folder).LoadListOfSharedItems(folder.myGameSharableList);
    for (const Ref<ZDDraggableObject>& thing : ThingsIn(AllRooms())) {
        const Ref<ZDShareItem> item = thing->Owner().Get<ZDShareItem>();
        const bool wasHere =
            item ? held.ContainsBlueprint(item->shareInformations) : areAny && thing->IdentifierID() != 0;
        if (wasHere && !present.Has(*thing)) missing.push_back(&engine::LifeCycle::CopyLoose(thing->Owner()));
    }
}

void LostRooms::RemoveDoubles(const Rooms& saved) {
    Rooms asBuilt = AllRooms();
    std::erase_if(asBuilt, [&](const auto& room) { return std::ranges::count(saved, room) > 0; });
    Present elsewhere(saved);
    ZDShareItem::List travellers = ZDShareItem::FindAllShareItems(asBuilt);
    std::erase_if(travellers, [&](const auto& item) { return !elsewhere.Has(item->shareInformations); });
    ZDShareItem::ProperDestroy(travellers);
    for (const Ref<ZDDraggableObject>& thing : ThingsIn(asBuilt))
        if (thing && !thing->Owner().Get<ZDShareItem>() && elsewhere.Has(*thing))
            thing->Owner().Add<ZDShareItem>().ProperDestroy();  // it leaves as a traveller does
}

void LostRooms::BringBack() {
    Rooms scene;
    for (SceneObject* root : Scenes::Active().Roots()) scene.push_back(root);
    Present present(scene);
    for (const Ref<SceneObject>& likeness : std::exchange(missing, {})) {
        for (const Ref<ZDDraggableObject>& thing : ThingsIn({likeness}))  // itself first
            if (thing && present.Has(*thing)) DestroyNow(&thing->Owner());
        if (!likeness) continue;
        present.Add({likeness});
        Log::Info(likeness->name + " lay in a room that is lost, and begins anew");
        DeserializationTree::Activate({likeness}, nullptr, Keep::Local);
        likeness->Get<ZDDraggableObject>()->DestroyMe();  // and so it comes home, or into its pool
    }
    if (!areAny) return;

    SharedLists lists(folder);
    const ListOfSharedItems held = lists.LoadListOfSharedItems(folder.myGameSharableList);
    for (size_t i = 0; i < held.Count(); ++i) {
        const std::string& origin = held[i].originGame;
        if (origin == folder.game || present.Has(held[i]) || !Files::IsPlainName(origin)) continue;
        Log::Info(held[i].ToString() + " lay in a room that is lost, and begins anew in its own place");
        ListOfSharedItems item;
        item.Add(held[i]);
        lists.AddObjectsToSharableList(Files::Join(folder.directory, origin), item);
    }
}
