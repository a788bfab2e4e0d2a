#pragma once
#include "game/core/spawners/ZDClickSpawner.h"

/// A spawner for rewards, which must never fail: when all its items are out, it calls one back to give it anew.
/// It takes what lies about before what sits in a socket, and nothing that a finger holds.
class ConjuringSpawner : public ZDClickSpawner {
public:
    bool GenerateBlueprint(Vec2 position) override;
    void Conjure() { GenerateNewItemOffsetedAndDrop(0, 0); }  // for bound calls

private:
    void CallOneBack();

    static void Describe(TypeBuilder<ConjuringSpawner>& type);
    friend TypeAccess;
};
