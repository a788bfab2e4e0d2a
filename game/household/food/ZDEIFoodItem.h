#pragma once
#include "engine/core/Ref.h"
#include "game/household/food/CulteryType.h"

/// What cutlery takes food from: a bite as a picture, or a whole object. List it in `type.Base<...>`, or look-ups
/// do not find it.
struct ZDEIFoodItem {
    virtual bool CheckType(CulteryType type) = 0;      // gives a bite to such cutlery
    virtual bool CheckTypeFood(CulteryType type) = 0;  // gives it a whole object
    virtual bool SpawnFood() = 0;
    virtual Ref<Sprite> GetItem(bool silent) = 0;  // takes the bite; none when nothing is left
    virtual Ref<SceneObject> GetBlueprint() = 0;   // what `SpawnFood` made
    virtual Ref<AudioClip> GetFoodSound() = 0;

protected:
    ~ZDEIFoodItem() = default;
};
void Describe(TypeBuilder<ZDEIFoodItem>& type);
