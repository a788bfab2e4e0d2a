#pragma once
#include "game/core/spawners/ZDSpawnerBase.h"

class ZDClickableObject;
class ZDSocket;

/// Gives an item for each press on its clickable, on request straight into the finger. An item that is let go on such a
/// spawner, or put into a socket on any, returns to the pool, but not before it has been away: a mere tap gives one
/// too.
///
/// When all its items are out it gives new ones: a picture of a full bowl, or a machine that has played its show, must
/// not end in nothing. Only where somebody shows that it is empty, by `canSpawn` or `mayRunOut`, does it stay so for
/// a while. One with a number of `itemsLeft` gives all of them, however many lie about.
class ZDClickSpawner : public ZDSpawnerBase {
public:
    static constexpr int16_t Unlimited = -1;  // as `itemsLeft`

    Delegate OnTakenBack;  // by a finger; what has been eaten comes back without it

    bool generateInPointer = false;
    Ref<Transform> spawnTarget;
    int16_t itemsLeft = Unlimited;
    bool canSpawn = true;
    bool mayRunOut = false;  // not saved; who shows that it is empty says so at each start

    ZDClickSpawner() { TimeBetweenSpawnsEnd = 1; }

    bool GenerateBlueprint(Vec2 position) override;
    bool GenerateNewItem();
    bool GenerateNewItemOffseted(float offsetX, float offsetY);
    bool GenerateNewItemOffsetedAndDrop(float offsetX, float offsetY);
    void Refill(int16_t bonus);  // an unlimited spawner refilled by 3 has 2 left
    Ref<ZDDraggableObject> SpawnedDraggable() const;

    /// What hands the thing out, when a finger holds it there.
    static Ref<ZDClickSpawner> GiverAt(Vec2 finger, ZDDraggableObject& thing);
    /// A finger lets the thing go on what hands it out. False where that isn't so, or it has not been away.
    static bool TakesBack(ZDDraggableObject& thing, Vec2 finger);
    /// It gives no such things, or is just giving this one.
    bool Refuses(ZDDraggableObject* draggable, Vec2 position);

protected:
    void Wake() override;
    void Start() override;
    void OnDisabled() override;
    bool HasRoom() override;

private:
    double oldTime = 0;  // presses are refused until then
    Ref<ZDClickableObject> clickableObject;
    Ref<ZDSocket> placeBackSocket;
    Ref<ZDDraggableObject> spawnedDraggable;
    std::vector<Ref<ZDDraggableObject>> beingHandedOut;  // those that have not left the spawner yet

    void Press(Object* sender, Vec2 position);
    Routine YHandOut(Ref<ZDDraggableObject> item);
    void TakeBack(Object* sender, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<ZDClickSpawner>& type);
    friend TypeAccess;
};
