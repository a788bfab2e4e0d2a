#pragma once
#include <vector>
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

/// Gives the constant spawner beside it its places back after a load.
class ZDConstantSpawnerSaver : public ZDBehaviour {
public:
    RSceneObject poolTarget;
    std::vector<RSceneObject> spawnTargets;  // parallel to the spawner's

protected:
    void Start() override;

private:
    void AfterLoad();

    static void Describe(TypeBuilder<ZDConstantSpawnerSaver>& type);
    friend TypeAccess;
};
