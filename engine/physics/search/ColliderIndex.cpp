#include "engine/physics/search/ColliderIndex.h"
#include <algorithm>
#include <utility>
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

ColliderIndex& ColliderIndex::Get() {
    static ColliderIndex& index = *new ColliderIndex;  // outlives whatever dies at the end of the program
    return index;
}

void ColliderIndex::Add(Collider& collider) {
    ColliderEntry& entry = *collider.entry;
    entry.wakeNumber = ++woken;
    entry.isAwake = true;
    entry.nextOnObject = std::exchange(entries[collider.Owner().Id()], &entry);
    changes.Watch(collider.Owner());
    Touch(entry);
}

void ColliderIndex::Remove(Collider& collider) {
    ColliderEntry& entry = *collider.entry;
    if (!entry.isAwake) return;
    changes.Unwatch(collider.Owner());
    auto first = entries.find(collider.Owner().Id());
    ColliderEntry** link = &first->second;
    while (*link != &entry) link = &(*link)->nextOnObject;
    *link = entry.nextOnObject;
    if (!first->second) entries.erase(first);
    entry.isAwake = false;
    IgnoreNobody(entry);
    Touch(entry);
    Refile(entry);
}

void ColliderIndex::Keep(std::unique_ptr<ColliderEntry> entry) {
    if (entry->awaitsRefresh || entry->awaitsStep) graves.push_back(std::move(entry));
}

void ColliderIndex::AddBody(Body& body) {
    bodies[body.Owner().Id()] = &body;
    body.Place().MarkChanged();  // its colliders belong to it now
}

void ColliderIndex::RemoveBody(Body& body) {
    if (auto known = bodies.find(body.Owner().Id()); known != bodies.end() && known->second == &body)
        bodies.erase(known);
    body.Place().MarkChanged();
}

void ColliderIndex::Touch(ColliderEntry& entry) {
    entry.isStale = true;
    if (!entry.awaitsRefresh) awaitRefresh.push_back(&entry);
    entry.awaitsRefresh = true;
}

void ColliderIndex::TouchAll(SceneObject& object) {
    auto first = entries.find(object.Id());
    if (first == entries.end()) return;
    for (ColliderEntry* entry = first->second; entry; entry = entry->nextOnObject) Touch(*entry);
}

void ColliderIndex::Refile() {
    for (ColliderEntry* entry : awaitRefresh) {
        entry->awaitsRefresh = false;
        Refile(*entry);
    }
    awaitRefresh.clear();
}

void ColliderIndex::Refile(ColliderEntry& entry) {
    if (!entry.awaitsStep) awaitStep.push_back(&entry);
    entry.awaitsStep = true;
    if (entry.leaf >= 0) broadPhase.Remove(entry);

    entry.isOn = false;
    entry.body = nullptr;  // which may be freed before the entry of a dead collider
    if (entry.isAwake) {
        const Collider& collider = *entry.collider;
        const SceneObject& object = collider.Owner();
        entry.layer = object.Layer();
        entry.isTrigger = collider.IsTrigger();
        entry.body = BodyOf(object);
        entry.isOn = collider.IsEnabled() && !collider.IsLocked() && object.IsActiveInHierarchy() &&
                     (!entry.body || entry.body->IsSimulated()) && !collider.Pieces().empty();
    }
    if (entry.isOn) broadPhase.Add(entry);
}

Body* ColliderIndex::BodyOn(const SceneObject& object) const {
    auto body = bodies.find(object.Id());
    return body == bodies.end() ? nullptr : body->second;
}

Body* ColliderIndex::BodyOf(const SceneObject& object) const {
    if (bodies.empty()) return nullptr;
    for (const Transform* place = &object.Place(); place; place = place->Parent())
        if (Body* body = BodyOn(place->Owner())) return body;
    return nullptr;
}

static void SetIgnored(ColliderEntry& entry, int32_t other, bool ignore) {
    auto place = std::lower_bound(entry.ignored.begin(), entry.ignored.end(), other);
    bool isIgnored = place != entry.ignored.end() && *place == other;
    if (ignore && !isIgnored) entry.ignored.insert(place, other);
    if (!ignore && isIgnored) entry.ignored.erase(place);
}

void ColliderIndex::Ignore(Collider& a, Collider& b, bool ignore) {
    if (a.entry->Passes(*b.entry) == ignore) return;
    SetIgnored(*a.entry, b.Id(), ignore);
    SetIgnored(*b.entry, a.Id(), ignore);
    for (Collider* collider : {&a, &b}) {
        collider->entry->awaitsFilter = true;
        Touch(*collider->entry);
    }
}

void ColliderIndex::IgnoreNobody(ColliderEntry& entry) {
    for (int32_t id : entry.ignored)
        if (Object* other = Object::Find(id))
            SetIgnored(*static_cast<Collider*>(other)->entry, entry.collider->Id(), false);
    entry.ignored.clear();
}

bool ColliderEntry::Passes(const ColliderEntry& other) const {
    const ColliderEntry &few = ignored.size() < other.ignored.size() ? *this : other,
                        &many = &few == this ? other : *this;
    return !few.ignored.empty() && std::binary_search(few.ignored.begin(), few.ignored.end(), many.collider->Id());
}

}
