#pragma once
#include <box2d/b2_world_callbacks.h>
#include <cstdint>
#include <span>
#include <vector>
#include "engine/physics/search/ColliderEntry.h"

namespace engine {

/// Knows which colliders touch and tells the components that want to hear of it. Trigger contacts are found
/// here, since Box2D reports none between things that are not dynamic; collisions are noted during its step.
class Contacts : public b2ContactListener {
public:
    void Update(std::span<ColliderEntry* const> changed, bool hasStepped);
    void Deliver();

    static void Greet(ContactReceiver& receiver);  // it was just made
    static void Forget(ContactReceiver& receiver);
    void GreetReceivers();  // has the colliders around new ones looked at again

private:
    enum class State : uint8_t { Began, Stays };
    struct Pair {
        uint64_t key;  // the wake numbers of both, the smaller first
        ColliderEntry *first, *second;
        State state;
        bool isHeard;                  // some receiver listens to it
        uint32_t lastStir = 0;         // of a trigger contact: the step in which one of both changed
        int touching = 0;              // of a collision: how many of their pieces touch
        b2Contact* contact = nullptr;  // of a collision: the last pair of pieces that touched

        Pair(ColliderEntry& a, ColliderEntry& b);
        bool WasOff() const { return first->wasOff || second->wasOff; }
    };
    struct Touch {
        Pair pair;
        b2Contact* contact;
        bool begins;
    };

    void BeginContact(b2Contact* contact) override { Note(contact, true); }
    void EndContact(b2Contact* contact) override { Note(contact, false); }
    void PreSolve(b2Contact* contact, const b2Manifold* old) override;
    void Note(b2Contact* contact, bool begins);

    static bool FindReceivers(ColliderEntry& entry);  // true when they have changed
    void FindTriggers(std::span<ColliderEntry* const> changed);
    void UpdateTriggers(std::span<ColliderEntry* const> changed);
    void ForgetResting();
    void UpdateCollisions();

    template <class F> static void Tell(const Pair& pair, bool evenOff, F call);
    static void TellCollision(const Pair& pair);

    std::vector<Pair> triggers, collisions;  // by key
    std::vector<Pair> ended;                 // trigger contacts
    std::vector<Pair> restless;              // trigger contacts to report
    std::vector<Pair> found, merged;
    std::vector<Touch> touches;                             // what Box2D reported, in that order
    bool hasNewTriggers = false, hasNewCollisions = false;  // contacts began in this step
    bool hasStepped = false;                                // Box2D ran; it does not while all bodies sleep
    uint32_t step = 0;
};

}
