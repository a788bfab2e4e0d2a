#pragma once
#include <vector>
#include "game/fairy/patches/RegrowingPatch.h"

class ZDClickSpawner;

/// A bed of carrots: ten seconds after one is pulled, another comes up.
class ZDCFairyCarrotSpawn : public RegrowingPatch {
public:
    std::vector<Ref<ZDClickSpawner>> carrots;

protected:
    void Start() override;
    const std::vector<Ref<ZDClickSpawner>>& Spots() const override { return carrots; }
    float SecondsToGrow() const override { return 10; }

private:
    static void Describe(TypeBuilder<ZDCFairyCarrotSpawn>& type);
    friend TypeAccess;
};
