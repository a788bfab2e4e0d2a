#pragma once
#include "game/fairy/patches/GrowingBeds.h"

/// A bed of carrots, which take a few seconds to grow.
class ZDECarrotSpawner : public GrowingBeds {
public:
    int maxCarrots = 3;
    Ref<Sprite> startSprite;  // of a planted one

protected:
    int MostItems() const override { return maxCarrots; }
    int SecondsToGrow() const override;
    Ref<Sprite> PlantedSprite() const override { return startSprite; }

private:
    static void Describe(TypeBuilder<ZDECarrotSpawner>& type);
    friend TypeAccess;
};
