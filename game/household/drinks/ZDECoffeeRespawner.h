#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDEFoodItem;

/// For a drink that is a food item and whose last picture is the empty cup: full again 90 seconds after that picture
/// was reached, and in every save.
class ZDECoffeeRespawner : public ZDBehaviour {
public:
    int timesChanged = 0;  // sips since it was full

    void Refill();
    void SetSprite();

protected:
    void Start() override;

private:
    Ref<ZDEFoodItem> fooditem;

    void HandleStateChanged(float eaten);
    void HandleBeforeSave();

    static void Describe(TypeBuilder<ZDECoffeeRespawner>& type);
    friend TypeAccess;
};
