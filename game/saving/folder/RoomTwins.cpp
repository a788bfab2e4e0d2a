#include "game/saving/folder/RoomTwins.h"
#include <algorithm>
#include <iterator>
#include <set>
#include <string>
#include "engine/core/Type.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/spawners/ZDSpawnerBase.h"

namespace {
std::vector<SceneObject*> ChildrenOf(const SceneObject& object) {
    std::vector<SceneObject*> children;
    for (Transform* child : object.Place().Children()) children.push_back(&child->Owner());
    return children;
}

/// Things and rooms, the first one with each number.
std::unordered_map<int32_t, SceneObject*> Numbered(const RoomTwins::Rooms& rooms) {
    std::unordered_map<int32_t, SceneObject*> numbered;
    for (const Ref<SceneObject>& room : rooms) {
        if (const int32_t number = ZDIdentifier::Of(*room)) numbered.try_emplace(number, room);
        for (const Ref<ZDDraggableObject>& thing : room->AllBelow<ZDDraggableObject>(Inactive::Include))
            if (const int32_t number = thing->IdentifierID()) numbered.try_emplace(number, &thing->Owner());
    }
    return numbered;
}

/// What it is made of, whatever its own name.
std::set<std::string> PartsOf(const SceneObject& object) {
    std::set<std::string> parts;
    for (const Ref<Transform>& place : object.AllBelow<Transform>(Inactive::Include)) {
        if (&place->Owner() != &object) parts.insert(place->Owner().name);
        for (const Component* each : place->Owner().Components()) parts.emplace(TypeOf(*each).Name());
        if (const auto picture = place->Owner().Get<SpriteRenderer>(); picture && picture->sprite)
            parts.insert(picture->sprite->name);
    }
    return parts;
}

/// From 0 to 1.
float Likeness(const SceneObject& a, const SceneObject& b) {
    const std::set<std::string> partsOfA = PartsOf(a), partsOfB = PartsOf(b);
    std::vector<std::string> common;
    std::ranges::set_intersection(partsOfA, partsOfB, std::back_inserter(common));
    return 2 * static_cast<float>(common.size()) / static_cast<float>(partsOfA.size() + partsOfB.size());
}

/// Furniture may be drawn anew. Of a thing with another name and look nobody knows that it is the same.
bool AreAlike(const SceneObject& a, const SceneObject& b, float likeness) {
    return RoomTwins::IsThing(a) == RoomTwins::IsThing(b) && likeness > (RoomTwins::IsThing(a) ? 0.999f : 0.6f);
}
}

SceneObject* RoomTwins::NamesakeIn(const SceneObject& holder, const SceneObject& part) {
    int before = 0;
    for (const SceneObject* each : ChildrenOf(part.Place().Parent()->Owner())) {
        if (each == &part) break;
        before += each->name == part.name;
    }
    for (SceneObject* each : ChildrenOf(holder))
        if (each->name == part.name && before-- == 0) return each;
    return nullptr;
}

bool RoomTwins::IsThing(const SceneObject& object) { return object.Get<ZDDraggableObject>(); }

bool RoomTwins::IsStore(const SceneObject& holder) { return !holder.IsActive() && holder.Above<ZDSpawnerBase>(); }

bool RoomTwins::IsDrawn(const SceneObject& object) {
    return std::ranges::any_of(object.AllBelow<SpriteRenderer>(Inactive::Include),
                               [](const auto& each) { return each->sprite; });
}

SceneObject* RoomTwins::Of(const SceneObject& object) const {
    const auto found = twins.find(object.Id());
    return found == twins.end() ? nullptr : found->second;
}

RoomTwins::RoomTwins(const Rooms& built, const Rooms& today) {
    const auto then = Numbered(built), now = Numbered(today);
    for (const auto& [number, object] : then)
        if (const auto twin = now.find(number); twin != now.end()) Join(*object, *twin->second);
    for (const auto& [number, object] : then)
        if (SceneObject* twin = Of(*object)) Pair(*object, *twin);

    PairAlike({built.begin(), built.end()}, {today.begin(), today.end()});

    Objects gone = UnpairedBelow({built.begin(), built.end()}), come = UnpairedBelow({today.begin(), today.end()});
    for (Objects* elsewhere : {&gone, &come})  // but a painted sill is not the one of another wall
        std::erase_if(*elsewhere, [](const SceneObject* each) { return !IsThing(*each) && !IsDrawn(*each); });
    PairNamesakes(gone, come);
}

void RoomTwins::Join(SceneObject& then, SceneObject& now) {
    twins[then.Id()] = &now;
    twins[now.Id()] = &then;
}

void RoomTwins::Pair(SceneObject& then, SceneObject& now) {
    Join(then, now);
    const int32_t old = ZDIdentifier::Of(then), number = ZDIdentifier::Of(now);
    if (old && number && old != number) numbers[old] = number;
    const Objects before = ChildrenOf(then), after = ChildrenOf(now);
    PairNamesakes(before, after);
    PairNamesakes(before, UnpairedBelow(after));  // put into a group, which is made of the same parts
    PairNamesakes(UnpairedBelow(before), after);  // taken out of one
    PairAlike(before, after);
}

/// Furniture that is gone does not leave its parts to new furniture.
void RoomTwins::PairNamesakes(const Objects& then, const Objects& now) {
    const auto isInSomethingKnown = [&](const SceneObject* part) { return Of(part->Place().Parent()->Owner()); };
    for (SceneObject* each : then) {
        const auto twin = std::ranges::find_if(now, [&](const SceneObject* other) {
            return other->name == each->name && IsThing(*other) == IsThing(*each) && !Of(*other) &&
                   (IsThing(*each) || isInSomethingKnown(each) || isInSomethingKnown(other));
        });
        if (!Of(*each) && twin != now.end()) Pair(*each, **twin);
    }
}

/// The most alike, and of equals the nearest.
void RoomTwins::PairAlike(const Objects& then, const Objects& now) {
    for (SceneObject* each : then) {
        if (Of(*each)) continue;
        std::pair<float, float> best;
        SceneObject* twin = nullptr;
        for (SceneObject* other : now) {
            if (Of(*other)) continue;
            const float likeness = Likeness(*each, *other);
            const Vec3 way = each->Place().Position() - other->Place().Position();
            const std::pair<float, float> rank(likeness, -way.x * way.x - way.y * way.y);
            if (AreAlike(*each, *other, likeness) && (!twin || rank > best)) best = rank, twin = other;
        }
        if (twin) Pair(*each, *twin);
    }
}

/// What belongs to a thing stays with it, and what waits in a store is one more.
RoomTwins::Objects RoomTwins::UnpairedBelow(const Objects& holders) const {
    Objects found;
    for (const SceneObject* holder : holders) {
        if (IsThing(*holder) || IsStore(*holder)) continue;
        const Objects parts = ChildrenOf(*holder);
        std::ranges::copy_if(parts, std::back_inserter(found), [&](const auto* each) { return !Of(*each); });
        std::ranges::copy(UnpairedBelow(parts), std::back_inserter(found));
    }
    return found;
}
