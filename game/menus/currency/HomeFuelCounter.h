#pragma once
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class CurrencyType;

/// Shows how much fuel there is.
class HomeFuelCounter : public Component {
public:
    Ref<CurrencyType> fuelCurrency;
    Ref<Label> text;

protected:
    void Start() override;

private:
    void ShowAmount(CurrencyType* currency, int amount);

    static void Describe(TypeBuilder<HomeFuelCounter>& type);
    friend TypeAccess;
};
