#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;
class ZDDraggableObject;
class ZDSocket;

/// A bed of carrots. A few seconds after one was pulled, and again after it was eaten, a new one grows if there is a
/// free spot.
class ZDECarrotSpawner : public ZDBehaviour {
public:
    int maxCarrots = 3;  // a game begins with this many
    Ref<ZDClickSpawner> spawner;
    std::vector<Ref<ZDSocket>> targets;      // the spots
    Ref<Sprite> startSprite, removedSprite;  // planted, pulled

    void Spawn();
    void DelayedSpawn();

protected:
    void Start() override;

private:
    // Asked of the spots each time, so that no load can put them out of step.
    std::vector<Ref<ZDSocket>> empties() const;
    int carrotsCount() const;

    void AfterLoad();
    void Target_OnRemovedObject1(Object* sender, ZDDraggableObject* draggable);
    void Spawner_OnDraggableSpawned1(Object* sender, ZDDraggableObject* draggable);
    void Draggable_OnDestroyEvent(Object* sender, ZDBehaviour* carrot);
    Routine IESpawn();

    static void Describe(TypeBuilder<ZDECarrotSpawner>& type);
    friend TypeAccess;
};
