#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;
class ZDDraggableObject;

/// Shows how full a click spawner is: a jar of cookies shows fewer as they are taken. What comes back counts
/// only after a while, so that the jar does not fill before the cookie has visibly arrived.
class ZDESpawnerContentDisplay : public ZDBehaviour {
public:
    Ref<Transform> stateObjectsParent;  // its children are the levels, the first one the least full
    Ref<Transform> emptyState;
    bool useIncremental = false;  // every level up to the current one is shown, not only that one
    float delay = 0;

    Ref<ZDClickSpawner> Spawner();
    void SetSpawner(ZDClickSpawner* value);
    void Refresh();

protected:
    void Start() override;
    void OnEnabled() override;

private:
    static constexpr const char *err1 = "<color=brown><b>", *err2 = "</b></color>";  // around a mistake in the set-up

    Ref<ZDClickSpawner> spawner;
    bool started = false;
    std::vector<double> delays;  // until when those that came back stay uncounted

    bool HasAll();
    Routine FirstRefresh();
    void HandleSpawned(Object* sender, ZDDraggableObject* draggable);
    void HandleAdded(Object* sender, ZDBehaviour* added);
    int Waiting();

    static void Describe(TypeBuilder<ZDESpawnerContentDisplay>& type);
    friend TypeAccess;
};
