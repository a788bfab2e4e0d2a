#pragma once
#include "engine/scene/RoutineHandle.h"
#include "game/core/spawners/ZDSpawnerBase.h"

/// Keeps its places filled: all at once when it becomes active, then one item after another. While
/// nothing can be done it waits long, but wakes early as soon as an item and a place are free. A place is not free
/// while a finger is there, somebody sits there, or a thing of its own kind has been put back. Any other toy rolls
/// aside from what has come.
class ZDConstantSpawner : public ZDSpawnerBase {
public:
    static constexpr float HangTime = 120;
    // Either keeps it from filling all places at once, when both times between spawns say so.
    static constexpr float NoFilling = -1, LongestPause = 9999;

    std::vector<Ref<Transform>> spawnTargets;
    bool randomSpawnTarget = false;
    int lastSpawnIndex = 0;

    bool GenerateBlueprint(Vec2 position) override;  // `position` has no effect
    bool GenerateNewItem();
    Ref<Transform> GetSpawnTarget();
    void SpawnAll();
    bool ShouldBreakWaiting();
    void OnBeforeSave();

protected:
    void Wake() override;
    void OnEnabled() override;
    void Start() override;
    void OnDisabled() override { OnBeforeSave(); }
    bool HasRoom() override { return GetSpawnTarget(); }

private:
    RoutineHandle loop;
    bool begins = false, started = false;                 // a start that was broken off is made up for
    std::vector<Ref<ZDDraggableObject>> popupAnimations;  // items that grow now

    bool IsFree(const Transform& target) const;
    void RestartLoop();
    void HandleItemsAgain(Object* sender);
    Routine StartSequence();
    Routine WaitBreakable(float seconds);
    Routine PopupAnimation(Ref<ZDDraggableObject> item);
    Routine SpawnLoop();
    Routine SpawnAtEndOfFrame();

    static void Describe(TypeBuilder<ZDConstantSpawner>& type);
    friend TypeAccess;
};
