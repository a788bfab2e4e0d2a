#include "engine/physics/ColliderTree.h"
#include <algorithm>
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

ColliderTree& ColliderTree::Get() {
    static ColliderTree& tree = *new ColliderTree;     // outlives whatever dies at the end of the program
    return tree;
}

void ColliderTree::Add(Collider& collider) {
    ColliderEntry& entry = *collider.entry;
    entry.wakeNumber = ++woken;
    entry.isAwake = true;
    entry.nextOnObject = std::exchange(entries[collider.Owner().Id()], &entry);
    changes.Watch(collider.Owner());
    Touch(entry);
}

void ColliderTree::Remove(Collider& collider) {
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

void ColliderTree::Keep(std::unique_ptr<ColliderEntry> entry) {
    if (entry->awaitsRefresh || entry->awaitsStep) graves.push_back(std::move(entry));
}

void ColliderTree::AddBody(Body& body) {
    bodies[body.Owner().Id()] = &body;
    body.Place().MarkChanged();                // its colliders belong to it now
}

void ColliderTree::RemoveBody(Body& body) {
    if (auto known = bodies.find(body.Owner().Id()); known != bodies.end() && known->second == &body) bodies.erase(known);
    body.Place().MarkChanged();
}

void ColliderTree::Touch(ColliderEntry& entry) {
    entry.isStale = true;
    if (!entry.awaitsRefresh) awaitRefresh.push_back(&entry);
    entry.awaitsRefresh = true;
}

void ColliderTree::TouchAll(SceneObject& object) {
    auto first = entries.find(object.Id());
    if (first == entries.end()) return;
    for (ColliderEntry* entry = first->second; entry; entry = entry->nextOnObject) Touch(*entry);
}

void ColliderTree::Refile() {
    for (ColliderEntry* entry : awaitRefresh) {
        entry->awaitsRefresh = false;
        Refile(*entry);
    }
    awaitRefresh.clear();
}

void ColliderTree::Refile(ColliderEntry& entry) {
    if (!entry.awaitsStep) awaitStep.push_back(&entry);
    entry.awaitsStep = true;

    entry.isOn = false;
    if (entry.isAwake) {
        const Collider& collider = *entry.collider;
        const SceneObject& object = collider.Owner();
        entry.layer = object.Layer();
        entry.isTrigger = collider.IsTrigger();
        entry.body = BodyOf(object);
        entry.isOn = collider.IsEnabled() && object.IsActiveInHierarchy() && (!entry.body || entry.body->IsSimulated()) && !collider.Pieces().empty();
    }
    if (!entry.isOn) {
        if (entry.leaf >= 0) tree.DestroyProxy(entry.leaf);
        entry.leaf = -1;
    } else if (entry.leaf < 0) {
        entry.leaf = tree.CreateProxy(entry.box, &entry);
    } else {
        tree.MoveProxy(entry.leaf, entry.box, b2Vec2(0, 0));
    }
}

Body* ColliderTree::BodyOn(const SceneObject& object) const {
    auto body = bodies.find(object.Id());
    return body == bodies.end() ? nullptr : body->second;
}

Body* ColliderTree::BodyOf(const SceneObject& object) const {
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

void ColliderTree::Ignore(Collider& a, Collider& b, bool ignore) {
    if (a.entry->Passes(*b.entry) == ignore) return;
    SetIgnored(*a.entry, b.Id(), ignore);
    SetIgnored(*b.entry, a.Id(), ignore);
    for (Collider* collider : {&a, &b}) {
        collider->entry->awaitsFilter = true;
        Touch(*collider->entry);
    }
}

void ColliderTree::IgnoreNobody(ColliderEntry& entry) {
    for (int32_t id : entry.ignored)
        if (Object* other = Object::Find(id)) SetIgnored(*static_cast<Collider*>(other)->entry, entry.collider->Id(), false);
    entry.ignored.clear();
}

bool ColliderEntry::Passes(const ColliderEntry& other) const {
    const ColliderEntry &few = ignored.size() < other.ignored.size() ? *this : other, &many = &few == this ? other : *this;
    return !few.ignored.empty() && std::binary_search(few.ignored.begin(), few.ignored.end(), many.collider->Id());
}

}
