#include "game/saving/folder/TodaysMarks.h"
#include <algorithm>
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/data/ZDEDataHolder.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/spawners/ZDConstantSpawner.h"

namespace {
template <class F> void ForEachThing(const SceneObject& content, F use) {
    std::vector<Ref<ZDDraggableObject>> things;
    content.AllBelow(things, Inactive::Include);
    for (const Ref<ZDDraggableObject>& thing : things)
        if (Ref<ZDIdentifier> identifier = thing->Owner().Get<ZDIdentifier>(); identifier && identifier->ID != 0)
            use(*thing, identifier->ID);
}

/// Places that fill themselves move nowhere, and go by the first thing that they hand out.
template <class F> void ForEachSupply(const SceneObject& content, F use) {
    std::vector<Ref<ZDConstantSpawner>> supplies;
    content.AllBelow(supplies, Inactive::Include);
    for (const Ref<ZDConstantSpawner>& supply : supplies)
        if (!supply->blueprintsToSpawn.empty()) use(*supply, supply->blueprintsToSpawn.front());
}

bool StartsInSocket(const ZDDraggableObject& thing) {
    using Thing = ZDDraggableObject;
    return thing.startSocket != Thing::FoundAtWake && thing.startSocket != Thing::StartsOutside &&
           thing.startSocket != Thing::HasNoHome;
}

template <class Tag, class Type>
void AddMissing(std::vector<Tag>& tags, const std::vector<Tag>& today, Type Tag::*type) {
    for (const Tag& each : today)
        if (std::ranges::none_of(tags, [&](const Tag& tag) { return tag.*type == each.*type; })) tags.push_back(each);
}
}

void TodaysMarks::Note(const SceneObject& builtContent) {
    ForEachThing(builtContent, [&](ZDDraggableObject& thing, int32_t id) {
        Ref<ZDEDataHolder> bag = thing.Owner().Get<ZDEDataHolder>();
        Marks& today = marks
                           .try_emplace(id, bag ? std::optional(bag->strings) : std::nullopt, thing.socketTags,
                                        thing.hoverTags, thing.pointerDown, thing.dropPitch)
                           .first->second;
        if (Ref<ZDEStackable> pile = ZDEStackable::Of(&thing)) {
            today.pile = pile->ID;
            today.pileReach = pile->stackCheckDistance;
            today.pileColor = pile->selectedColor;
        }
        if (StartsInSocket(thing))
            homes.push_back({thing.Owner().name, {thing.startXPos, thing.startYPos}, thing.startSocket});
    });
    ForEachSupply(builtContent, [&](const ZDConstantSpawner& supply, int32_t kind) {
        waitsForOld.try_emplace(kind, supply.spawnAfterOldDestroyed);
    });
}

void TodaysMarks::FindHome(ZDDraggableObject& thing) const {
    constexpr float Same = 0.01f;
    if (thing.startSocket != ZDDraggableObject::StartsOutside) return;
    auto home = std::ranges::find_if(homes, [&](const Home& each) {
        return each.name == thing.Owner().name && (each.spot - Vec2{thing.startXPos, thing.startYPos}).Length() < Same;
    });
    if (home == homes.end()) return;
    thing.startSocket = home->socket;
    if (Transform* board = thing.Place().Parent())
        for (Transform* part : board->Children())
            if (Ref<ZDIdentifier> socket = part->Owner().Get<ZDIdentifier>(); socket && socket->ID == home->socket)
                return thing.Place().SetParent(part);
}

void TodaysMarks::Renew(const SceneObject& savedContent) const {
    ForEachSupply(savedContent, [&](ZDConstantSpawner& supply, int32_t kind) {
        if (auto found = waitsForOld.find(kind); found != waitsForOld.end())
            supply.spawnAfterOldDestroyed = found->second;
    });
    ForEachThing(savedContent, [&](ZDDraggableObject& thing, int32_t id) {
        FindHome(thing);
        auto found = marks.find(id);
        if (found == marks.end()) return;
        const Marks& today = found->second;
        AddMissing(thing.socketTags, today.sockets, &ZDSocketTag::socketTag);
        AddMissing(thing.hoverTags, today.hovers, &ZDHoverTag::hoverTag);
        thing.pointerDown = today.pointerDown;
        thing.dropPitch = today.dropPitch;
        if (!today.pile.empty() && !ZDEStackable::Of(&thing)) {
            auto& pile = thing.Owner().Add<ZDEStackable>();
            pile.ID = today.pile;
            pile.stackCheckDistance = today.pileReach;
            pile.selectedColor = today.pileColor;
        }
        if (!today.text) return;
        Ref<ZDEDataHolder> bag = thing.Owner().Get<ZDEDataHolder>();
        (bag ? *bag : thing.Owner().Add<ZDEDataHolder>()).strings = *today.text;
    });
}
