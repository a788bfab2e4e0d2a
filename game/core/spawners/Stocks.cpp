#include "game/core/spawners/Stocks.h"
#include <random>
#include <ranges>
#include <unordered_map>
#include <unordered_set>
#include <vector>
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/spawners/ZDPoolManager.h"
#include "game/core/utilities/ZDUtilities.h"
#include "game/core/world/ZDRoom.h"

static std::unordered_map<int32_t, Ref<SceneObject>>& Likenesses() {
    static auto& likenesses = *new std::unordered_map<int32_t, Ref<SceneObject>>;
    return likenesses;
}

void Stocks::Note(const SceneObject& thing) {
    Ref<ZDIdentifier> identifier = thing.Get<ZDIdentifier>();
    if (identifier && !Likenesses().contains(identifier->ID))
        Likenesses()[identifier->ID] = &engine::LifeCycle::CopyLoose(thing);
}

bool Stocks::IsFood(const SceneObject& thing) {
    Ref<ZDDraggableObject> draggable = thing.Get<ZDDraggableObject>();
    return draggable && draggable->ContainsTagType("Kitchen\\Larder");
}

void Stocks::Forget() {
    for (const auto& [kind, likeness] : Likenesses()) DestroyNow(likeness);
    Likenesses().clear();
}

SceneObject* Stocks::NewOfKind(int32_t kind, SceneObject* place) {
    auto found = Likenesses().find(kind);
    return found == Likenesses().end() ? nullptr : &Another(*found->second, place);
}

SceneObject& Stocks::Another(const SceneObject& thing, SceneObject* place) {
    SceneObject& copy = Copy(thing, place);
    copy.name = thing.name;
    if (Ref<ZDDraggableObject> draggable = copy.Get<ZDDraggableObject>(); draggable && !place)
        draggable->startSocket = ZDDraggableObject::HasNoHome;
    ZDShareItem::List items;
    copy.AllBelow(items, Inactive::Include);
    for (const Ref<ZDShareItem>& item : items)
        item->shareInformations.staticObjectID = static_cast<int32_t>(std::random_device()() | 1);
    return copy;
}

void Stocks::MakeUpForWhatIsAbroad() {
    std::unordered_set<int32_t> here;
    for (const Ref<ZDShareItem>& item : ZDShareItem::FindAllShareItems(Scenes::Active()))
        if (ZDShareItem::IsPresent(item) && item->IsFromThisGame() &&
            (item->shareInformations.BelongToThisGame() || IsFood(item->Owner())))
            here.insert(item->shareInformations.objectID);

    std::vector<Ref<SceneObject>> missing;
    for (const auto& [kind, likeness] : Likenesses())
        if (ZDShareItem::Travels(*likeness) && !here.contains(likeness->Get<ZDShareItem>()->shareInformations.objectID))
            missing.push_back(likeness);
    for (const Ref<SceneObject>& likeness : missing) {
        Ref<ZDDraggableObject> another = Another(*likeness, nullptr).Get<ZDDraggableObject>();
        if (IsFood(*likeness)) another->startSocket = likeness->Get<ZDDraggableObject>()->startSocket;
        another->DestroyMe();  // and so it comes home, or into its pool
    }
    ZDPoolManager::Instance()->BeforeSave();  // at once
}

void Stocks::SendSurplusHome() {
    std::vector<Ref<ZDDraggableObject>> things;
    for (const Ref<ZDRoom>& room : ZDRoom::rooms) {
        if (!room || !room->SaveHierarchy) continue;
        room->SaveHierarchy->AllBelow(things);
        std::unordered_map<int32_t, size_t> counts;
        for (const Ref<ZDDraggableObject>& thing :
             things | std::views::reverse) {  // what was put down last comes first
            const int32_t kind = thing ? thing->IdentifierID() : 0;
            if (kind == 0 || thing->IsInUse() || ++counts[kind] <= MostInARoom) continue;
            thing->DestroyMe();
            if (thing && thing->Owner().IsActiveInHierarchy()) Destroy(&thing->Owner());  // no pool has taken it
        }
    }
}
