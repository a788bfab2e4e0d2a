#pragma once
#include "game/core/spawners/ZDClickSpawner.h"

/// A spawner for rewards that come out of a chest or a spell.
class ConjuringSpawner : public ZDClickSpawner {
public:
    void Conjure();  // gives one with a hop, where there is no socket

private:
    static void Describe(TypeBuilder<ConjuringSpawner>& type);
    friend TypeAccess;
};
