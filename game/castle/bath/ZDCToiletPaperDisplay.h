#pragma once
#include <vector>
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDClickSpawner;

/// A shelf that puts out every roll that the spawner on its object has. Full rolls go to its free places; the others
/// wait where they were spawned until their sheets have come back.
class ZDCToiletPaperDisplay : public ZDBehaviour {
public:
    int itemNum = 0;  // a roll with this many sheets is full
    std::vector<RSceneObject> positions;
    float delay = 0;  // until a roll that came back is put out again

    bool FindPlace(ZDDraggableObject* draggable);  // false when none is free

protected:
    void Start() override;

private:
    Ref<ZDClickSpawner> spawner;

    Routine YStock();
    void SpawnDelayed();
    void HandleSpawn(Object* sender, ZDDraggableObject* draggable);
    void HandleAdd(Object* sender, ZDBehaviour* item);
    void HandlePaperAdd(Object* sender, ZDBehaviour* item);

    static void Describe(TypeBuilder<ZDCToiletPaperDisplay>& type);
    friend TypeAccess;
};
