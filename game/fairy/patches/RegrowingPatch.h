#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;
class ZDDraggableObject;

/// Base of patches in which a few of several spots show an item. A spot that is picked vanishes, and a while later a
/// hidden one grows. A spot is a spawner with a box collider and a sprite; it is shown while that collider is enabled.
/// As long as there is an item left in the earth, the patch goes on growing.
class RegrowingPatch : public ZDBehaviour {
public:
    int randomSpawner = 0;  // stored only

    /// A hidden spot with something in it, by lot. None when all of them are shown or about to be.
    Ref<ZDClickSpawner> ActivateRandomClickSpawner() const;
    int GetNumberOfClickSpawnEnabled() const;

protected:
    virtual const std::vector<Ref<ZDClickSpawner>>& Spots() const;
    virtual float SecondsToGrow() const { return 0; }
    virtual void OnGrown(ZDClickSpawner&) {}
    virtual void OnAllShown() {}

    /// For `Start`. Draws that many spots and shows them, beside those that a save has shown. Answers their indexes.
    std::vector<int> Plant(int picks);

private:
    int wanted = 0;                              // of spots to pick from
    std::vector<Ref<ZDClickSpawner>> sprouting;  // will be shown in a while

    void GrowUpToWanted();
    void Sprout(ZDClickSpawner* spot);
    void Cs_OnDraggableSpawned(Object* sender, ZDDraggableObject* draggable);
    void Cs_OnRanOutOfItems(Object* sender);
    void Cs_OnHaveItemsAgain(Object* sender);
    Routine Grow(Ref<ZDClickSpawner> spot, float seconds);

    static void Describe(TypeBuilder<RegrowingPatch>& type);
    friend TypeAccess;
};
