#include "game/core/spawners/Stocks.h"
#include <algorithm>
#include <map>
#include <random>
#include <ranges>
#include <tuple>
#include <unordered_map>
#include <unordered_set>
#include <vector>
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDSprites.h"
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

    const auto comes = [&](const Ref<ZDShareItem>& item) {
        return here.insert(item->shareInformations.objectID).second;
    };

    std::vector<Ref<SceneObject>> travellers;
    for (const auto& [kind, likeness] : Likenesses())
        if (ZDShareItem::Travels(*likeness)) travellers.push_back(likeness);
    // A plate brings the food that it held, unless that is here already.
    std::ranges::sort(travellers, std::greater(),
                      [](const Ref<SceneObject>& each) { return each->Get<ZDShareItem>()->WithContents().size(); });
    for (const Ref<SceneObject>& likeness : travellers) {
        if (!comes(likeness->Get<ZDShareItem>())) continue;
        Ref<ZDDraggableObject> another = Another(*likeness, nullptr).Get<ZDDraggableObject>();
        for (const Ref<ZDShareItem>& held : another->Owner().Get<ZDShareItem>()->WithContents())
            if (held && &held->Owner() != &another->Owner() && !comes(held)) DestroyNow(&held->Owner());
        if (IsFood(*likeness)) another->startSocket = likeness->Get<ZDDraggableObject>()->startSocket;
        another->DestroyMe();  // and so it comes home, or into its pool
    }
    ZDPoolManager::Instance()->BeforeSave();  // at once
}

namespace {
using Look = std::vector<std::tuple<const Sprite*, float, float, float>>;

Look LookOf(ZDDraggableObject& thing) {
    Look look;
    if (Ref<ZDSprites> sprites = thing.Sprites())
        for (const Ref<SpriteRenderer>& each : sprites->Renderers())
            look.emplace_back(each->sprite.Get(), each->color.r, each->color.g, each->color.b);
    return look;
}

struct Lying {
    Ref<ZDDraggableObject> thing;
    int32_t kind;
    size_t newer;  // of its kind on the same board
};

/// The last ones first. What looks alike is of one kind.
std::vector<Lying> AllLyingIn(const SceneObject& room) {
    auto things = room.AllBelow<ZDDraggableObject>();
    std::vector<Lying> lying;
    std::map<Look, int32_t> kinds;
    std::map<std::pair<int32_t, Transform*>, size_t> boards;
    for (const Ref<ZDDraggableObject>& thing : things | std::views::reverse) {  // what was put down last comes first
        if (thing->IdentifierID() == 0 || thing->IsInUse()) continue;
        const int32_t kind = kinds.try_emplace(LookOf(*thing), thing->IdentifierID()).first->second;
        lying.push_back({thing, kind, boards[{kind, thing->Place().Parent()}]++});
    }
    std::ranges::stable_sort(lying, {}, &Lying::newer);
    return lying;
}
}

void Stocks::SendSurplusHome() {
    for (const Ref<ZDRoom>& room : ZDRoom::rooms) {
        if (!room || !room->SaveHierarchy) continue;
        std::unordered_map<int32_t, size_t> counts;
        std::unordered_set<int32_t> staying;
        for (const Lying& each : AllLyingIn(*room->SaveHierarchy)) {
            const int32_t number = each.thing->IdentifierID();
            const bool isCopy = !staying.insert(number).second;
            if (++counts[each.kind] <= MostInARoom || (!isCopy && !Likenesses().contains(number))) continue;
            each.thing->DestroyMe();
            if (isCopy && each.thing && each.thing->Owner().IsActiveInHierarchy())
                Destroy(&each.thing->Owner());  // no pool has taken it
        }
    }
}
