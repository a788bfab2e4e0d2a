#include "engine/render/SortedPlace.h"
#include <algorithm>
#include <bit>
#include <unordered_map>
#include <utility>
#include "engine/render/Renderer.h"
#include "engine/render/TreeOrder.h"
#include "engine/scene/ChangeList.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

SortedPlace SortedPlace::roomGroup{nullptr}, SortedPlace::overlayGroup{nullptr};
std::vector<DrawOrder::Entry> SortedPlace::room, SortedPlace::overlay;

static std::unordered_map<const SceneObject*, SortedPlace*> placesOnObjects;
static auto& movedPlaces =
    *new std::vector<SortedPlace*>;  // never freed: the last ones wait for a refresh that does not come
static bool isAnyGone = false, hasTreeNumbers = false;

static ChangeList& SortingChanges() {
    static auto& list = *new ChangeList;  // outlives the scenes
    return list;
}

SortedPlace* SortedPlace::FirstOn(const SceneObject& object) {
    auto found = placesOnObjects.find(&object);
    return found == placesOnObjects.end() ? nullptr : found->second;
}

void SortedPlace::Enter() {
    if (isIn) return;
    isIn = true;
    kind = owner->SortedAs();
    SortedPlace*& first = placesOnObjects[&owner->Owner()];
    nextOnObject = first;
    first = this;
    SortingChanges().Watch(owner->Owner());
    Move();
    if (kind != Kind::Renderer) MoveBelow(owner->Place());
}

void SortedPlace::Leave() {
    if (!isIn) return;
    isIn = false;
    number = -1;
    auto found = placesOnObjects.find(&owner->Owner());
    SortedPlace** link = &found->second;
    while (*link != this) link = &(*link)->nextOnObject;
    *link = nextOnObject;
    if (!found->second) placesOnObjects.erase(found);
    SortingChanges().Unwatch(owner->Owner());

    for (SortedPlace* inside : content)
        if (inside) inside->group = nullptr, inside->Move();
    content.clear();
    LeaveGroup();
    isAnyGone = true;
}

void SortedPlace::Abandon() {
    Leave();
    owner = nullptr;
    if (!hasMoved) delete this;  // else the next refresh does
}

void SortedPlace::Move() {
    if (hasMoved) return;
    hasMoved = true;
    movedPlaces.push_back(this);
}

/// A group came: what stands below its object may belong to it now.
void SortedPlace::MoveBelow(const Transform& place) {
    for (SortedPlace* p = FirstOn(place.Owner()); p; p = p->nextOnObject) p->Move();
    for (const Transform* child : place.Children()) MoveBelow(*child);
}

SortedPlace* SortedPlace::FindGroup() const {
    if (kind == Kind::Overlay) return &overlayGroup;
    const Transform* place = &owner->Place();
    return GroupFrom(kind == Kind::Renderer ? place : place->Parent(), kind);
}

SortedPlace* SortedPlace::GroupFrom(const Transform* place, Kind kind) {
    for (; place; place = place->Parent())
        for (SortedPlace* p = FirstOn(place->Owner()); p; p = p->nextOnObject) {
            if (p->kind == Kind::Renderer) continue;
            if (kind != Kind::Sheet || p->kind == Kind::Group) return p;
            if (p->kind == Kind::Overlay) return &overlayGroup;
        }
    return &roomGroup;
}

const SortedPlace* SortedPlace::GroupAt(const SceneObject& object) {
    return GroupFrom(&object.Place(), Kind::Renderer);
}

const Sortable* SortedPlace::PartIn(const SortedPlace* group) const {
    const SortedPlace* part = this;
    while (part->group && part->group != group) part = part->group;
    return part->group ? part->owner : nullptr;
}

uint64_t SortedPlace::FindKey() const {
    if (group == &overlayGroup)
        return static_cast<uint64_t>(owner->sortingOrder + (1ll << 31)) << 32 | static_cast<uint32_t>(owner->Id());
    if (group->kind == Kind::Sheet || group->kind == Kind::Overlay) return 0;
    auto layer = static_cast<uint64_t>(std::clamp<int>(owner->sortingLayer, 0, 63));
    auto order = static_cast<uint64_t>(std::clamp<int>(owner->sortingOrder, -(1 << 25), (1 << 25) - 1) + (1 << 25));
    uint32_t z = std::bit_cast<uint32_t>(owner->Place().World().at.z + 0.f);  // -0 becomes 0
    uint32_t front = z >> 31 ? z : ~z & 0x7fffffff;                           // grows as z falls
    return layer << 58 | order << 32 | front;
}

bool SortedPlace::IsBehind(const SortedPlace* a, const SortedPlace* b) {
    if (a->key != b->key) return a->key < b->key;
    const SceneObject &objectA = a->owner->Owner(), &objectB = b->owner->Owner();
    if (&objectA != &objectB) return hasTreeNumbers ? a->treeNumber < b->treeNumber : ComesBefore(objectA, objectB);
    for (const Component* component : objectA.Components()) {
        if (component == a->owner) return a != b;
        if (component == b->owner) return false;
    }
    return false;
}

bool SortedPlace::IsInOrder() const {
    const auto& all = group->content;
    auto before = index, after = index;
    do --before;
    while (before >= 0 && !all[before]);
    do ++after;
    while (after < static_cast<int>(all.size()) && !all[after]);
    return (before < 0 || IsBehind(all[before], this)) &&
           (after >= static_cast<int>(all.size()) || IsBehind(this, all[after]));
}

void SortedPlace::TakeChanges() {
    SortingChanges().Take([](SceneObject& object) {
        for (SortedPlace* p = FirstOn(object); p; p = p->nextOnObject) p->Move();
    });
    static int seenChanges = 0;
    if (seenChanges == SortingNumber::changes) return;
    seenChanges = SortingNumber::changes;
    for (auto& [object, first] : placesOnObjects)
        for (SortedPlace* p = first; p; p = p->nextOnObject)
            if (p->group && p->key != p->FindKey()) p->Move();
}

void SortedPlace::Refresh() {
    TakeChanges();
    if (movedPlaces.empty() && !isAnyGone) return;
    static std::vector<SortedPlace*> homeless;  // kept for its memory
    homeless.clear();
    TakeOutMoved(homeless);
    if (homeless.empty() && !isAnyGone) return;
    isAnyGone = false;
    PutIn(homeless);

    room.clear();
    overlay.clear();
    int next = 0;
    roomGroup.NumberContent(nullptr, &room, next);
    overlayGroup.NumberContent(nullptr, &overlay, next);
}

/// Those that have to stand elsewhere; each knows its group already.
void SortedPlace::TakeOutMoved(std::vector<SortedPlace*>& homeless) {
    static std::vector<SortedPlace*> staying;  // kept as well
    staying.clear();
    for (SortedPlace* p : movedPlaces) {
        p->hasMoved = false;
        if (!p->isIn) {
            if (!p->owner) delete p;
            continue;
        }
        SortedPlace* group = p->FindGroup();
        if (group != p->group) p->LeaveGroup();
        (p->group ? staying : homeless).push_back(p);
        p->group = group;
        p->key = p->FindKey();
    }
    movedPlaces.clear();

    // Who still stands between the right neighbours stays. Taking one out gives others new neighbours.
    for (size_t count = homeless.size() + 1; count != homeless.size();) {
        count = homeless.size();
        std::erase_if(staying, [&](SortedPlace* p) {
            if (p->IsInOrder()) return false;
            SortedPlace* group = p->group;
            p->LeaveGroup();
            p->group = group;
            homeless.push_back(p);
            return true;
        });
    }
}

void SortedPlace::PutIn(const std::vector<SortedPlace*>& homeless) {
    bool areMany = homeless.size() > 20;
    if (areMany) NumberTree();
    for (SortedPlace* p : homeless) {
        p->group->CloseHoles();
        auto& all = p->group->content;
        all.insert(areMany ? all.end() : std::ranges::upper_bound(all, p, IsBehind), p);
        p->group->isUnsorted = areMany;
    }
    for (SortedPlace* p : homeless)
        if (std::exchange(p->group->isUnsorted, false)) std::ranges::sort(p->group->content, IsBehind);
    hasTreeNumbers = false;
}

void SortedPlace::LeaveGroup() {
    if (!group) return;
    group->content[index] = nullptr;
    group->hasHoles = true;
    group = nullptr;
}

void SortedPlace::CloseHoles() {
    if (std::exchange(hasHoles, false)) std::erase(content, nullptr);
}

void SortedPlace::NumberContent(const Sortable* sheet, std::vector<DrawOrder::Entry>* entries, int& next) {
    CloseHoles();
    int first = next;
    for (int i = 0; i < static_cast<int>(content.size()); ++i) {
        SortedPlace& p = *content[i];
        p.index = i;
        if (p.kind == Kind::Renderer) {
            p.number = entries ? next++ : -1;
            if (entries) entries->push_back({static_cast<Renderer*>(p.owner), sheet});
        } else if (p.kind == Kind::Group) {
            p.NumberContent(sheet, entries, next);
        } else {
            p.NumberContent(p.owner, p.owner->IsEnabled() ? entries : nullptr, next);
        }
    }
    number = next > first ? first : -1;
}

/// Walking the whole tree once is cheaper than comparing many places in it.
void SortedPlace::NumberTree() {
    static std::vector<Scene*> scenes;
    scenes.clear();
    for (auto& [object, first] : placesOnObjects)
        if (std::ranges::find(scenes, object->InScene()) == scenes.end()) scenes.push_back(object->InScene());
    std::ranges::sort(scenes, {}, RankOfScene);
    int next = 0;
    for (const Scene* scene : scenes)
        for (const SceneObject* root : scene->Roots()) NumberTree(root->Place(), next);
    hasTreeNumbers = true;
}

void SortedPlace::NumberTree(const Transform& place, int& next) {
    ++next;
    for (SortedPlace* p = FirstOn(place.Owner()); p; p = p->nextOnObject) p->treeNumber = next;
    for (const Transform* child : place.Children()) NumberTree(*child, next);
}

}
