#pragma once
#include <memory>
#include <unordered_map>
#include <vector>
#include "engine/physics/search/BroadPhase.h"
#include "engine/scene/ChangeList.h"

namespace engine {

/// Knows where every collider is, at any moment. Before it answers it looks at those that changed since the
/// last time, so a question costs what moved and not what there is.
class ColliderIndex {
public:
    static ColliderIndex& Get();

    void Add(Collider& collider);  // when it wakes
    void Remove(Collider& collider);
    void Keep(std::unique_ptr<ColliderEntry> entry);  // of a dead collider, until `Forget`
    void Forget() { graves.clear(); }

    void AddBody(Body& body);
    void RemoveBody(Body& body);

    Body* BodyOn(const SceneObject& object) const;

    void Ignore(Collider& a, Collider& b, bool ignore);

    void Touch(ColliderEntry& entry);  // something about it changed
    void Refresh() {
        changes.Take([this](SceneObject& object) { TouchAll(object); });
        if (!awaitRefresh.empty()) Refile();
    }

    /// Calls `each(ColliderEntry&)` for every collider that is on and whose box touches this one.
    template <class F> void Find(const b2AABB& box, LayerMask mask, F each) const { broadPhase.Find(box, mask, each); }

    std::vector<ColliderEntry*> awaitStep;  // changed since the simulation last looked

private:
    void TouchAll(SceneObject& object);
    void Refile();
    void Refile(ColliderEntry& entry);
    static void IgnoreNobody(ColliderEntry& entry);
    Body* BodyOf(const SceneObject& object) const;

    BroadPhase broadPhase;
    ChangeList changes;
    uint32_t woken = 0;
    std::vector<ColliderEntry*> awaitRefresh;
    std::vector<std::unique_ptr<ColliderEntry>> graves;
    std::unordered_map<int32_t, ColliderEntry*> entries;  // by their object
    std::unordered_map<int32_t, Body*> bodies;            // by their object
};

}
