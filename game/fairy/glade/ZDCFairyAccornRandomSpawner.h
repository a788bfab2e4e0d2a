#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;
class ZDDraggableObject;

/// Lets a spawner drop an acorn now and then, while few lie about. Whatever that spawner hands out falls from a place
/// drawn by lot.
class ZDCFairyAccornRandomSpawner : public ZDBehaviour {
public:
    static constexpr int MostLeftLying = 4;

    float intervalMin = 0, intervalMax = 0;  // seconds
    Vec2 minMaxX;                            // seen from the spawner
    Ref<ZDClickSpawner> cs;

protected:
    void Start() override;

private:
    Routine SpawnAccorn();
    void Cs_OnDraggableSpawned(Object* sender, ZDDraggableObject* draggable);

    static void Describe(TypeBuilder<ZDCFairyAccornRandomSpawner>& type);
    friend TypeAccess;
};
