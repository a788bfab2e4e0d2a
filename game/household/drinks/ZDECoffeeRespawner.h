#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDEFoodItem;

/// For a drink that is a food item and whose last picture is the empty cup: full again 90 seconds after that picture
/// was reached, and in every save.
class ZDECoffeeRespawner : public ZDBehaviour {
public:
    void Refill();
    void SetSprite();

protected:
    void Start() override;

private:
    Ref<ZDEFoodItem> fooditem;

    int TimesChanged() const;  // sips since it was full
    void HandleStateChanged(float eaten);
    void HandleBeforeSave();

    static void Describe(TypeBuilder<ZDECoffeeRespawner>& type);
    friend TypeAccess;
};
