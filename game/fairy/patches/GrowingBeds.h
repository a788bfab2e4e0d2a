#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;
class ZDDraggableObject;
class ZDSocket;

/// Base of beds in which a spawner grows things to pull: all of them when a game begins, and one more a while after one
/// was pulled, and again after it was used up.
class GrowingBeds : public ZDBehaviour {
public:
    Ref<ZDClickSpawner> spawner;
    std::vector<Ref<ZDSocket>> targets;  // the beds
    Ref<Sprite> removedSprite;           // of what was pulled

    virtual bool Spawn();  // true also when there is no need for one
    bool CanSpawn() const;
    int ItemCount() const;  // in the beds
    virtual void DelayedSpawn();

protected:
    std::vector<Ref<ZDSocket>> Empties() const;
    void Start() override;
    virtual int MostItems() const = 0;
    virtual int SecondsToGrow() const = 0;
    virtual Ref<Sprite> PlantedSprite() const = 0;
    virtual void OnPulled() { DelayedSpawn(); }

private:
    void AfterLoad();
    void Spawner_OnDraggableSpawned(Object* sender, ZDDraggableObject* thing);
    void Target_OnReceivedObject(Object* bed, ZDDraggableObject* thing);
    void Target_OnRemovedObject(Object* bed, ZDDraggableObject* thing);
    void Draggable_OnDestroyEvent(Object*, ZDBehaviour*) { DelayedSpawn(); }
    Routine IESpawn();

    static void Describe(TypeBuilder<GrowingBeds>& type);
    friend TypeAccess;
};
