#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

enum class SpriteLayer : uint8_t;
class ZDDraggableObject;
class ZDShareItem;

/// Hands out items from a hidden pool and takes them back when they leave play or come home from
/// another game. Two spawners of the same kind both take an item; the last one's pool keeps it. Once all is out it
/// is full again after a minute or two, wherever that is by then: see the rule in ComingHome.h.
class ZDSpawnerBase : public ZDBehaviour {
public:
    static constexpr float SecondsEmpty = 60;

    DelegateDraggable OnDraggableSpawned;
    DelegateObject OnDraggableAdded;
    Delegate OnRanOutOfItems;
    Delegate OnHaveItemsAgain;
    Ref<Transform> poolTransform;                 // its children wait here, inactive
    std::vector<int32_t> blueprintsToSpawn;       // kinds by number; empty: those of the pool
    std::vector<Ref<SceneObject>> poolChildrens;  // all its items, wherever they are; not saved
    bool randomItem = false;
    float TimeBetweenSpawnsStart = 0, TimeBetweenSpawnsEnd = 0;
    int32_t lastSpawned = NothingYet;
    bool spawnAfterOldDestroyed = false;
    SpriteLayer layer{};
    int sortOrder = 0;

    virtual bool GenerateBlueprint(Vec2 position) = 0;

    int AvailItemsCount();
    void SetAvailItemsCount(int count);  // raises the two item events
    int GetAvailItems(std::vector<Ref<SceneObject>>& array);
    void ForceUpdateAvailItemsCount();
    /// Of its things, and nobody has them: nothing for nothing before some are used up.
    bool AreManyAbout(int many = ManyAbout) const;

    void CallOnDraggableSpawned(ZDDraggableObject* draggable);
    void CallOnRanOutOfItems();
    void CallOnHaveItemsAgain();

    void HandleCreatedObject(ZDShareItem* shareItem);  // a traveller came home
    bool HandleDestroyObject(ZDBehaviour* obj);        // a thing left play; false when it takes it

protected:
    static constexpr int32_t NothingYet = -1;  // what was spawned last, before anything was
    static constexpr int ManyAbout = 12;

    bool isBare = false;  // when it was last asked, once a minute

    void Wake() override;

    bool Gives(int32_t kind) const;
    void Restock();  // with a new one of each kind
    void Prepare();  // before the first item
    void PutPoolToSleep();
    std::vector<Ref<SceneObject>> PoolItems(int maxCount = 0);   // of the spawner's kinds
    std::vector<Ref<SceneObject>> Candidates(int maxCount = 0);  // the pool's items, or else any that are out of play
    /// Takes one of them to the target, where a socket may receive it; null when there is none. What is laid out lies
    /// there without a sound as on its first day. Else what the socket refuses comes beside it.
    Ref<ZDDraggableObject> TakeOut(const std::vector<Ref<SceneObject>>& candidates, Transform& target, bool isLaidOut);
    virtual bool HasRoom() = 0;  // for more: what it gave has been taken away

private:
    static constexpr int NotCounted = -1;

    int availItemsCount = NotCounted;

    void FindPool();  // where the designer named none: the first child
    void WaitUntilFull();
    void FillUp();
    void TakeIntoPool(ZDBehaviour& item);
    void ClearSurplus();

    static void Describe(TypeBuilder<ZDSpawnerBase>& type);
    friend TypeAccess;
};
