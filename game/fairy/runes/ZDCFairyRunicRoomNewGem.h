#pragma once
#include "game/fairy/patches/GrowingBeds.h"
#include "game/kit/Voice.h"

/// Beds of gems, which take about half a minute to grow.
class ZDCFairyRunicRoomNewGem : public GrowingBeds {
public:
    int maxItems = 0;               // no more than there are beds
    Ref<AudioClip> sound, soundEx;  // a gem grows; one is picked
    Ref<Sprite> defaultSprite;      // of a gem in a bed

    bool Spawn() override;
    void DelayedSpawn() override;

protected:
    void OnDestroyed() override;
    int MostItems() const override { return maxItems; }
    int SecondsToGrow() const override;
    Ref<Sprite> PlantedSprite() const override { return defaultSprite; }
    void OnPulled() override;

private:
    Kit::Voice ac, acEx;

    void SpawnLater(size_t fewEmpties);

    static void Describe(TypeBuilder<ZDCFairyRunicRoomNewGem>& type);
    friend TypeAccess;
};
