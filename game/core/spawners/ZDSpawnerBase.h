#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDDraggableObject;
class ZDShareItem;

/// Hands out items from a hidden pool and takes them back when they leave play or come home from
/// another game. Two spawners of the same kind both take an item; the last one's pool keeps it.
class ZDSpawnerBase : public ZDBehaviour {
public:
    DelegateDraggable OnDraggableSpawned;
    DelegateObject OnDraggableAdded;
    Delegate OnRanOutOfItems;
    Delegate OnHaveItemsAgain;
    Ref<Transform> poolTransform;            // its children wait here, inactive
    std::vector<int32_t> blueprintsToSpawn;  // kinds by number; empty: those of the pool

    virtual bool GenerateBlueprint(Vec2 position) = 0;

    int AvailItemsCount();
    void SetAvailItemsCount(int count);  // raises the two item events
    int GetAvailItems(std::vector<Ref<SceneObject>>& array);
    void ForceUpdateAvailItemsCount();

    void CallOnDraggableSpawned(ZDDraggableObject* draggable);
    void CallOnRanOutOfItems();
    void CallOnHaveItemsAgain();

    void HandleCreatedObject(ZDShareItem* shareItem);  // a traveller came home
    bool HandleDestroyObject(ZDBehaviour* obj);        // a thing left play; false when it takes it

protected:
    static constexpr int32_t NothingYet = -1;  // what was spawned last, before anything was

    void Wake() override;
    void OnDestroyed() override;

    static constexpr int ManyAbout = 12;

    bool Gives(int32_t kind) const;
    void FindPool();  // where the designer named none: the first child
    void PutPoolToSleep();
    std::vector<Ref<SceneObject>> PoolItems(int maxCount = 0);   // of the spawner's kinds
    std::vector<Ref<SceneObject>> Candidates(int maxCount = 0);  // the pool's items, or else any that are out of play
    void Restock();             // with one of each kind, for a pool from which a child has kept all
    bool AreManyAbout() const;  // of its things, and nobody has them: nothing for nothing before some are used up

private:
    static constexpr int NotCounted = -1;

    int availItemsCount = NotCounted;

    int TakeIntoPool(ZDBehaviour& item);  // answers how many there are now

    static void Describe(TypeBuilder<ZDSpawnerBase>& type);
    friend TypeAccess;
};
