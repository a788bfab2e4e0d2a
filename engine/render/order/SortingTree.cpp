#include "engine/render/order/SortingTree.h"
#include <algorithm>
#include <cmath>
#include <functional>
#include <utility>
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/order/TreeOrder.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

static constexpr size_t Block = 32;  // so many places are compared with a view at once

SortingTree& SortingTree::Get() {
    static auto& tree = *new SortingTree;  // never destroyed: components may outlive static objects
    return tree;
}

SortedPlace& SortingTree::Add(Sortable& owner) { return places.try_emplace(&owner, &owner).first->second; }

void SortingTree::Remove(Sortable& owner) {
    SortedPlace& place = places.at(&owner);
    Leave(place);
    if (place.movedIndex >= 0) moved[place.movedIndex] = nullptr;
    places.erase(&owner);
    if (!FirstOn(owner.Owner())) firstOnObject.erase(&owner.Owner());
}

SortedPlace* SortingTree::FirstOn(const SceneObject& object) const {
    auto found = firstOnObject.find(&object);
    return found == firstOnObject.end() ? nullptr : found->second;
}

void SortingTree::Enter(SortedPlace& place) {
    if (std::exchange(place.isInTree, true)) return;
    SceneObject& object = place.owner->Owner();
    place.kind = place.KindOfOwner();
    place.nextOnObject = std::exchange(firstOnObject[&object], &place);
    changes.Watch(object);
    NoteMoved(place);
    if (place.kind != Kind::Renderer) NoteMovedBelow(object.Place());  // they may belong to the new group
}

void SortingTree::Leave(SortedPlace& place) {
    if (!std::exchange(place.isInTree, false)) return;
    SceneObject& object = place.owner->Owner();
    place.number = -1;
    SortedPlace** link = &firstOnObject.at(&object);  // stays, even empty: what blinks comes back
    while (*link != &place) link = &(*link)->nextOnObject;
    *link = place.nextOnObject;
    changes.Unwatch(object);

    for (SortedPlace* inside : place.content) {
        if (!inside) continue;
        inside->group = nullptr;
        NoteMoved(*inside);
    }
    place.content.clear();
    place.LeaveGroup();
    hasAnyLeft = true;
}

void SortingTree::NoteMoved(SortedPlace& place) {
    if (place.movedIndex >= 0) return;
    place.movedIndex = static_cast<int>(moved.size());
    moved.push_back(&place);
}

void SortingTree::NoteMovedOn(const SceneObject& object) {
    for (SortedPlace* place = FirstOn(object); place; place = place->nextOnObject) NoteMoved(*place);
}

void SortingTree::NoteMovedBelow(const Transform& transform) {
    NoteMovedOn(transform.Owner());
    for (const Transform* child : transform.Children()) NoteMovedBelow(*child);
}

SortedPlace* SortingTree::FindGroup(const SortedPlace& place) {
    if (place.kind == Kind::Overlay) return &overlayGroup;
    const Transform* transform = &place.owner->Place();
    return GroupFrom(place.kind == Kind::Renderer ? transform : transform->Parent(), place.kind);
}

SortedPlace* SortingTree::GroupFrom(const Transform* transform, Kind kind) {
    for (; transform; transform = transform->Parent())
        for (SortedPlace* place = FirstOn(transform->Owner()); place; place = place->nextOnObject) {
            if (place->kind == Kind::Renderer) continue;
            if (kind != Kind::Sheet || place->kind == Kind::Group) return place;
            if (place->kind == Kind::Overlay) return &overlayGroup;
        }
    return &roomGroup;
}

const SortedPlace* SortingTree::GroupAt(const SceneObject& object) {
    return GroupFrom(&object.Place(), Kind::Renderer);
}

uint64_t SortingTree::FindKey(const SortedPlace& place) const {
    return place.group == &overlayGroup ? place.KeyInOverlay() : place.KeyInRoom();
}

bool SortingTree::IsBehind(const SortedPlace* a, const SortedPlace* b) const {
    if (a->key != b->key) return a->key < b->key;
    const SceneObject &objectA = a->owner->Owner(), &objectB = b->owner->Owner();
    if (&objectA != &objectB) return hasTreeNumbers ? a->treeNumber < b->treeNumber : ComesBefore(objectA, objectB);
    for (const Component* component : objectA.Components()) {
        if (component == a->owner) return a != b;
        if (component == b->owner) return false;
    }
    return false;
}

bool SortingTree::IsInOrder(const SortedPlace& place) const {
    const std::vector<SortedPlace*>& all = place.group->content;
    int count = static_cast<int>(all.size()), before = place.indexInGroup - 1, after = place.indexInGroup + 1;
    while (before >= 0 && !all[before]) --before;
    while (after < count && !all[after]) ++after;
    return (before < 0 || IsBehind(all[before], &place)) && (after >= count || IsBehind(&place, all[after]));
}

void SortingTree::Refresh() {
    changes.Take([this](SceneObject& object) { NoteMovedOn(object); });
    if (moved.empty() && !hasAnyLeft) return;
    TakeOutMisplaced();
    if (misplaced.empty() && !hasAnyLeft) return;
    hasAnyLeft = false;
    InsertMisplaced();

    room.clear();
    overlay.clear();
    standings.resize(places.size());
    x.resize(places.size() + Block);
    scaleX.resize(places.size() + Block);
    int next = 0;
    NumberContent(roomGroup, nullptr, &room, next);
    NumberContent(overlayGroup, nullptr, &overlay, next);
}

void SortingTree::FindInView(std::vector<const DrawOrder::Entry*>& found, LayerMask layers, Vec2 middle,
                             Vec2 half) const {
    const float reach = std::max(Sprite::FarthestReach().x, Sprite::FarthestReach().y);
    half = {std::fabs(half.x), std::fabs(half.y)};
    auto isFar = [reach](float way, float half, float scale) { return std::fabs(way) > half + scale * reach; };
    for (size_t first = 0; first < room.size(); first += Block) {
        const float *at = &x[first], *scale = &scaleX[first];
        int areNear = 0;  // a number, and no early end: only so the compiler takes several at a time
        for (size_t i = 0; i < Block; ++i) areNear |= !isFar(at[i] - middle.x, half.x, scale[i]);
        if (!areNear) continue;
        for (size_t i = first; i < std::min(first + Block, room.size()); ++i) {
            const Standing& it = standings[i];
            if (layers.Has(it.layer) && !isFar(it.at.x - middle.x, half.x, it.scale.x) &&
                !isFar(it.at.y - middle.y, half.y, it.scale.y))
                found.push_back(&room[i]);
        }
    }
}

/// Fills `misplaced` with the moved places that have to stand elsewhere. Each knows its new group and key afterwards.
void SortingTree::TakeOutMisplaced() {
    misplaced.clear();
    staying.clear();
    for (SortedPlace* place : moved) {
        if (!place) continue;
        place->movedIndex = -1;
        if (!place->isInTree) continue;
        SortedPlace* group = FindGroup(*place);
        if (group != place->group) place->LeaveGroup();
        (place->group ? staying : misplaced).push_back(place);
        place->group = group;
        place->key = FindKey(*place);
        if (place->kind == Kind::Renderer) place->standing = Standing::Of(static_cast<Renderer&>(*place->owner));
    }
    moved.clear();

    // A place between the right neighbours stays. Taking one out gives others new neighbours, hence the loop.
    auto takeOutIfMisplaced = [this](SortedPlace* place) {
        if (IsInOrder(*place)) return false;
        SortedPlace* group = place->group;
        place->LeaveGroup();
        place->group = group;
        misplaced.push_back(place);
        return true;
    };
    while (std::erase_if(staying, takeOutIfMisplaced) > 0) {
    }
    for (const SortedPlace* place : staying) NoteStanding(*place);
}

void SortingTree::NoteStanding(const SortedPlace& place) {
    if (place.kind != Kind::Renderer || place.number < 0) return;
    const auto number = static_cast<size_t>(place.number);
    if (number >= room.size()) return;
    standings[number] = place.standing;
    x[number] = place.standing.at.x;
    scaleX[number] = place.standing.scale.x;
}

/// A few are inserted one by one; many are appended, and their groups sorted.
void SortingTree::InsertMisplaced() {
    auto isBehind = std::bind_front(&SortingTree::IsBehind, this);
    bool areMany = misplaced.size() > 20;
    if (areMany) NumberScenes();
    for (SortedPlace* place : misplaced) {
        place->group->CloseHoles();
        std::vector<SortedPlace*>& all = place->group->content;
        all.insert(areMany ? all.end() : std::ranges::upper_bound(all, place, isBehind), place);
        place->group->isUnsorted = areMany;
    }
    for (SortedPlace* place : misplaced)
        if (std::exchange(place->group->isUnsorted, false)) std::ranges::sort(place->group->content, isBehind);
    hasTreeNumbers = false;
}

/// Walking all objects once is cheaper than comparing the places of many among them.
void SortingTree::NumberScenes() {
    scenes.clear();
    for (auto& [object, first] : firstOnObject)
        if (first && std::ranges::find(scenes, object->InScene()) == scenes.end()) scenes.push_back(object->InScene());
    std::ranges::sort(scenes, {}, RankOfScene);
    int next = 0;
    for (const Scene* scene : scenes)
        for (const SceneObject* root : scene->Roots()) NumberTree(root->Place(), next);
    hasTreeNumbers = true;
}

void SortingTree::NumberTree(const Transform& transform, int& next) {
    ++next;
    for (SortedPlace* place = FirstOn(transform.Owner()); place; place = place->nextOnObject) place->treeNumber = next;
    for (const Transform* child : transform.Children()) NumberTree(*child, next);
}

void SortingTree::NumberContent(SortedPlace& group, const Sortable* sheet, std::vector<DrawOrder::Entry>* entries,
                                int& next) {
    group.CloseHoles();
    int first = next;
    for (int i = 0; i < static_cast<int>(group.content.size()); ++i) {
        SortedPlace& place = *group.content[i];
        place.indexInGroup = i;
        if (place.kind == Kind::Renderer) {
            place.number = entries ? next++ : -1;
            if (entries) entries->push_back({static_cast<Renderer*>(place.owner), sheet});
            NoteStanding(place);
        } else if (place.kind == Kind::Group) {
            NumberContent(place, sheet, entries, next);
        } else {
            NumberContent(place, place.owner, place.owner->IsEnabled() ? entries : nullptr, next);
        }
    }
    group.number = next > first ? first : -1;
}

}
