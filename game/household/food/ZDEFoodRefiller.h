#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ZDEFoodItem;

/// Makes the food on its object whole and raw again at regular times, so that it never runs out.
class ZDEFoodRefiller : public Component {
public:
    float refillInterval = 60;

    void RefillFoodItem(Object* sender);

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    Ref<ZDEFoodItem> foodItem;

    static void Describe(TypeBuilder<ZDEFoodRefiller>& type);
    friend TypeAccess;
};
