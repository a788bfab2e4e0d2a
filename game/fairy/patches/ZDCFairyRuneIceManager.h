#pragma once
#include <vector>
#include "game/fairy/patches/RegrowingPatch.h"

class ZDClickSpawner;

/// A row of icicles: a few seconds after one is broken off, another appears with a sparkle.
class ZDCFairyRuneIceManager : public RegrowingPatch {
public:
    std::vector<Ref<ZDClickSpawner>> ice;

protected:
    void Start() override;
    const std::vector<Ref<ZDClickSpawner>>& Spots() const override { return ice; }
    float SecondsToGrow() const override;
    void OnGrown(ZDClickSpawner& spot) override;
    void OnAllShown() override;

private:
    static void Describe(TypeBuilder<ZDCFairyRuneIceManager>& type);
    friend TypeAccess;
};
