#include "engine/physics/Contacts.h"
#include <algorithm>
#include <array>
#include <box2d/b2_contact.h>
#include <box2d/b2_fixture.h>
#include <utility>
#include "engine/core/Log.h"
#include "engine/physics/Collider.h"
#include "engine/physics/ContactReceiver.h"
#include "engine/physics/Layers.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/search/BodyTwin.h"
#include "engine/physics/search/ColliderIndex.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

static std::vector<ContactReceiver*> newReceivers;
static uint32_t receiversMade = 0;

static ColliderEntry& EntryBehind(b2Fixture* fixture) {
    return *reinterpret_cast<ColliderEntry*>(fixture->GetUserData().pointer);
}

/// What neither moves nor changes for half a second rests: nobody hears of it until it stirs again.
static constexpr uint32_t StepsToRest = 30;

static bool IsAwake(const ColliderEntry& entry) {
    return entry.holder && entry.holder->GetType() == b2_dynamicBody && entry.holder->IsAwake();
}

void Contacts::Greet(ContactReceiver& receiver) {
    newReceivers.push_back(&receiver);
    ++receiversMade;
}

void Contacts::Forget(ContactReceiver& receiver) { std::erase(newReceivers, &receiver); }

void Contacts::GreetReceivers() {
    for (ContactReceiver* receiver : newReceivers) dynamic_cast<Component&>(*receiver).Place().MarkChanged();
    newReceivers.clear();
}

bool Contacts::FindReceivers(ColliderEntry& entry) {
    int32_t body = entry.body ? entry.body->Id() : 0;
    if (entry.seenReceivers == receiversMade && entry.seenBody == body) return false;
    entry.seenReceivers = receiversMade;
    entry.receivers.clear();
    auto add = [&](const SceneObject& object) {
        static std::vector<Ref<ContactReceiver>> found;
        object.AllOn(found);
        for (Ref<ContactReceiver>& receiver : found)
            entry.receivers.push_back({receiver, dynamic_cast<Component*>(receiver.Get())});
    };
    add(entry.collider->Owner());
    if (entry.body && &entry.body->Owner() != &entry.collider->Owner()) add(entry.body->Owner());
    return true;
}

Contacts::Pair::Pair(ColliderEntry& a, ColliderEntry& b) : first(&a), second(&b), state(State::Began) {
    if (a.wakeNumber > b.wakeNumber) std::swap(first, second);
    key = uint64_t{first->wakeNumber} << 32 | second->wakeNumber;
    isHeard = !a.receivers.empty() || !b.receivers.empty();
}

void Contacts::Update(std::span<ColliderEntry* const> changed, bool hasStepped) {
    this->hasStepped = hasStepped;
    ++step;
    bool isRegrouped = hasNewCollisions || !touches.empty();
    for (ColliderEntry* entry : changed) {
        if (!entry->isAwake) continue;
        isRegrouped |= FindReceivers(*entry);
        int32_t body = entry->body ? entry->body->Id() : 0;
        uint32_t bodyOff = entry->body ? entry->body->timesOff : 0;
        entry->wasOff =
            entry->timesOff != entry->seenTimesOff || (body == entry->seenBody && bodyOff != entry->seenBodyOff);
        entry->seenTimesOff = entry->timesOff;
        entry->seenBody = body;
        entry->seenBodyOff = bodyOff;
        isRegrouped |= entry->wasOff;
    }
    FindTriggers(changed);
    UpdateTriggers(changed);
    if (isRegrouped) UpdateCollisions();
    for (ColliderEntry* entry : changed) entry->wasOff = false;
}

/// All trigger contacts of what changed; the others are as they were.
void Contacts::FindTriggers(std::span<ColliderEntry* const> changed) {
    found.clear();
    for (ColliderEntry* entry : changed) {
        if (!entry->isOn) continue;
        ColliderIndex::Get().Find(entry->box, Layers::TouchedBy(entry->layer), [&](ColliderEntry& other) {
            if (!(entry->isTrigger || other.isTrigger)) return;
            if (other.awaitsStep && other.wakeNumber <= entry->wakeNumber) return;  // itself, or found from there
            if (entry->body == other.body && entry->body) return;
            if (&entry->collider->Owner() == &other.collider->Owner()) return;
            Pair pair(*entry, other);
            pair.lastStir = step;
            if (pair.isHeard && !entry->Passes(other) && Touching(entry->pieces, other.pieces)) found.push_back(pair);
        });
    }
    std::sort(found.begin(), found.end(), [](const Pair& a, const Pair& b) { return a.key < b.key; });
}

void Contacts::UpdateTriggers(std::span<ColliderEntry* const> changed) {
    ended.clear();
    hasNewTriggers = false;
    bool isRegrouped = !found.empty();
    for (ColliderEntry* entry : changed) isRegrouped |= std::exchange(entry->isInTrigger, false);
    if (!isRegrouped) {
        for (Pair& pair : restless) pair.state = State::Stays;
        return ForgetResting();
    }

    merged.clear();
    auto next = found.begin();
    auto end = [&](const Pair& pair) {
        if (pair.first->isAwake && pair.second->isAwake) ended.push_back(pair);
    };
    for (Pair& pair : triggers) {
        for (; next != found.end() && next->key < pair.key; ++next) merged.push_back(*next);
        pair.state = State::Stays;
        if (pair.first->awaitsStep || pair.second->awaitsStep) {
            bool isFound = next != found.end() && next->key == pair.key;
            if (isFound) ++next;
            if (!isFound || pair.WasOff()) end(pair);
            if (!isFound) continue;
            pair.lastStir = step;
            if (pair.WasOff()) pair.state = State::Began;
        }
        merged.push_back(pair);
    }
    merged.insert(merged.end(), next, found.end());
    triggers.swap(merged);
    for (Pair& pair : triggers) {
        pair.first->isInTrigger = pair.second->isInTrigger = true;
        hasNewTriggers |= pair.state == State::Began;
    }
    restless = triggers;
    ForgetResting();
}

void Contacts::ForgetResting() {
    std::erase_if(restless, [&](const Pair& pair) { return step - pair.lastStir >= StepsToRest; });
}

void Contacts::Note(b2Contact* contact, bool begins) {
    Pair pair(EntryBehind(contact->GetFixtureA()), EntryBehind(contact->GetFixtureB()));
    touches.push_back({pair, contact, begins});
    if (begins) return;
    auto known = std::lower_bound(collisions.begin(), collisions.end(), pair.key,
                                  [](const Pair& a, uint64_t key) { return a.key < key; });
    if (known != collisions.end() && known->key == pair.key && known->contact == contact) known->contact = nullptr;
}

void Contacts::UpdateCollisions() {
    std::stable_sort(touches.begin(), touches.end(),
                     [](const Touch& a, const Touch& b) { return a.pair.key < b.pair.key; });
    merged.clear();
    hasNewCollisions = false;
    auto touch = touches.begin();
    /// Takes in the touches of this pair and keeps it while it lasts, or for one report if it was short.
    auto take = [&](Pair pair) {
        bool isNew = pair.touching == 0, begins = false;
        for (; touch != touches.end() && touch->pair.key == pair.key; ++touch) {
            begins |= touch->begins;
            pair.touching += touch->begins ? 1 : -1;
            if (touch->begins) pair.contact = touch->contact;
            else if (pair.contact == touch->contact) pair.contact = nullptr;
        }
        if (begins || pair.touching > 0) {
            pair.state = isNew || pair.WasOff() ? State::Began : State::Stays;
            pair.isHeard = !pair.first->receivers.empty() || !pair.second->receivers.empty();
            hasNewCollisions |= pair.state == State::Began || pair.touching <= 0;
            merged.push_back(pair);
        }
    };
    for (const Pair& pair : collisions) {
        while (touch != touches.end() && touch->pair.key < pair.key) take(touch->pair);
        take(pair);
    }
    while (touch != touches.end()) take(touch->pair);
    touches.clear();
    collisions.swap(merged);
}

void Contacts::PreSolve(b2Contact* contact, const b2Manifold*) {
    static const PhysicsMaterial usual;
    auto materialOf = [](const ColliderEntry& entry) -> const PhysicsMaterial& {
        if (const PhysicsMaterial* own = entry.collider->material) return *own;
        const PhysicsMaterial* common = entry.body ? entry.body->material.Get() : nullptr;
        return common ? *common : usual;
    };
    const PhysicsMaterial &a = materialOf(EntryBehind(contact->GetFixtureA())),
                          &b = materialOf(EntryBehind(contact->GetFixtureB()));
    float friction = a.friction * b.friction, bounce = std::max(a.bounciness, b.bounciness);
    contact->SetFriction(friction > 0 ? std::sqrt(std::min(friction, 1e4f)) : 0);
    contact->SetRestitution(bounce > 0 ? std::min(bounce, 1.f) : 0);
}

/// A handler may have destroyed or switched off anything, so every report asks again.
template <class F> void Contacts::Tell(const Pair& pair, bool evenOff, F call) {
    if (!pair.isHeard) return;
    for (ColliderEntry* own : {pair.first, pair.second}) {
        ColliderEntry* other = own == pair.first ? pair.second : pair.first;
        for (const ColliderEntry::Receiver& receiver : own->receivers) {
            ColliderIndex::Get().Refresh();
            if (!pair.first->isAwake || !pair.second->isAwake) return;
            if (!evenOff && !(pair.first->isOn && pair.second->isOn)) return;
            if (!receiver.receiver.IsAlive() || !receiver.component->IsEnabled()) continue;
            Log::Try([&] { call(*receiver.receiver, *own->collider, *other->collider); }, receiver.component);
        }
    }
}

void Contacts::TellCollision(const Pair& pair) {
    if (!pair.isHeard) return;
    b2Contact* contact = pair.contact;
    for (b2ContactEdge* edge = !contact && pair.first->holder ? pair.first->holder->GetContactList() : nullptr;
         edge && !contact; edge = edge->next) {
        ColliderEntry &a = EntryBehind(edge->contact->GetFixtureA()), &b = EntryBehind(edge->contact->GetFixtureB());
        if (edge->contact->IsTouching() && Pair(a, b).key == pair.key) contact = edge->contact;
    }
    std::array<Vec2, 2> points;
    size_t count = 0;
    if (contact) {
        b2WorldManifold manifold;
        contact->GetWorldManifold(&manifold);
        count = static_cast<size_t>(contact->GetManifold()->pointCount);
        for (size_t i = 0; i < count; ++i) points[i] = {manifold.points[i].x, manifold.points[i].y};
    }
    Tell(pair, false, [&](ContactReceiver& receiver, Collider& own, Collider& other) {
        Collision collision{own, other, {points.data(), count}};
        if (pair.state == State::Began) receiver.CollisionBegan(collision);
        else receiver.CollisionStays(collision);
    });
}

void Contacts::Deliver() {
    auto tellTrigger = [](const Pair& pair) {
        Tell(pair, false, [&](ContactReceiver& receiver, Collider& own, Collider& other) {
            if (pair.state == State::Began) receiver.TriggerBegan(own, other);
            else receiver.TriggerStays(own, other);
        });
    };
    for (const Pair& pair : ended)
        Tell(pair, true,
             [](ContactReceiver& receiver, Collider& own, Collider& other) { receiver.TriggerEnded(own, other); });
    for (State state : {State::Began, State::Stays}) {
        if (state == State::Began && !hasNewTriggers && !hasNewCollisions) continue;
        for (const Pair& pair : restless)
            if (pair.state == state) tellTrigger(pair);
        if (state == State::Stays && !hasStepped) continue;
        for (const Pair& pair : collisions)
            if (pair.state == state && (state == State::Began || IsAwake(*pair.first) || IsAwake(*pair.second)))
                TellCollision(pair);
    }
}

}
