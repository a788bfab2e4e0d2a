#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickSpawner;
class ZDDraggableObject;
class ZDSocket;

/// Keeps the gem beds stocked from a spawner: all of them when a game begins, and each about half a minute after it was
/// emptied.
class ZDCFairyRunicRoomNewGem : public ZDBehaviour {
public:
    int maxItems = 0;  // no more than there are beds
    Ref<ZDClickSpawner> spawner;
    std::vector<Ref<ZDSocket>> targets;        // the beds
    Ref<AudioClip> sound, soundEx;             // a gem grows; one is picked
    int itemCount = 0;                         // in the beds
    Ref<Sprite> defaultSprite, removedSprite;  // a gem's first picture, in a bed and once it is picked

    bool Spawn();  // true also when there is no need for a gem
    bool CanSpawn() const { return itemCount < maxItems; }

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    Kit::Voice ac, acEx;
    std::vector<Ref<ZDSocket>> empties;

    void AfterLoad();
    void Spawner_OnDraggableSpawned(Object* sender, ZDDraggableObject* draggable);
    void Target_OnReceivedObject(Object* sender, ZDDraggableObject* draggable);
    void Target_OnRemovedObject(Object* sender, ZDDraggableObject* draggable);
    void Draggable_OnDestroyEvent(Object* sender);
    void DelayedSpawn();
    Routine IESpawn();

    static void Describe(TypeBuilder<ZDCFairyRunicRoomNewGem>& type);
    friend TypeAccess;
};
