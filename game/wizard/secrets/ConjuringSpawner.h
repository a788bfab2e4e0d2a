#pragma once
#include "game/core/spawners/ZDClickSpawner.h"

/// A spawner for rewards, which must never fail: when all its items are out, it calls one back to give it anew.
/// It takes what lies about before what sits in a socket, and nothing that a finger holds. What still lies in its
/// target socket hops out of the way.
class ConjuringSpawner : public ZDClickSpawner {
public:
    bool GenerateBlueprint(Vec2 position) override;
    void Conjure();  // gives one with a hop, where there is no socket

private:
    void CallOneBack();

    static void Describe(TypeBuilder<ConjuringSpawner>& type);
    friend TypeAccess;
};
