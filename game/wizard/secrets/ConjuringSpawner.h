#pragma once
#include "game/core/spawners/ZDClickSpawner.h"

/// A spawner for rewards: what still lies in its target socket hops out of the way of the next one.
class ConjuringSpawner : public ZDClickSpawner {
public:
    bool GenerateBlueprint(Vec2 position) override;
    void Conjure();  // gives one with a hop, where there is no socket

private:
    static void Describe(TypeBuilder<ConjuringSpawner>& type);
    friend TypeAccess;
};
