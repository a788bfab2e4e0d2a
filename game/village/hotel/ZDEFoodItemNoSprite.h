#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sound/ZDSoundManager.h"
#include "game/household/food/ZDEIFoodItem.h"

class ZDClickSpawner;

/// A dish on a buffet that never runs out, on a hover region. Cutlery takes a bite of it, or a whole thing from its
/// spawner.
class ZDEFoodItemNoSprite : public ZDBehaviour, public ZDEIFoodItem {
public:
    Ref<Sprite> foodSprite;  // a bite of it on cutlery
    GeneralConsumingSound generalConsumeSound = GeneralConsumingSound::Default;
    std::vector<CulteryType> canTakeFoodWith;  // whole things
    std::vector<CulteryType> canTakeWith;      // bites

    bool CheckType(CulteryType type) override;
    bool CheckTypeFood(CulteryType type) override;
    bool SpawnFood() override;
    Ref<Sprite> GetItem(bool) override { return foodSprite; }
    Ref<Sprite> GetFoodItem() const { return foodSprite; }
    Ref<SceneObject> GetBlueprint() override;
    Ref<AudioClip> GetFoodSound() override;

protected:
    void Start() override;

private:
    Ref<ZDClickSpawner> spawner;

    static void Describe(TypeBuilder<ZDEFoodItemNoSprite>& type);
    friend TypeAccess;
};
