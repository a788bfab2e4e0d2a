#pragma once
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

/// Gives the click spawner beside it its two places back after a load.
class ZDClickSpawnerSaver : public ZDBehaviour {
public:
    RSceneObject poolTarget, spawnTarget;

protected:
    void Start() override;

private:
    void AfterLoad();

    static void Describe(TypeBuilder<ZDClickSpawnerSaver>& type);
    friend TypeAccess;
};
