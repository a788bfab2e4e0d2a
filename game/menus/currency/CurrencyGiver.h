#pragma once
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/menus/currency/IChangeCurrency.h"

class UISatellite;

/// Gives one of a currency. It is counted at once, so that a pause during the icon's flight loses nothing.
class CurrencyGiver : public Component, public IChangeCurrency {
public:
    Ref<CurrencyType> currency;
    bool givesForJoys = false;
    Ref<UISatellite> satellite;  // flies from the place of a joy to the counter

    void Give();

protected:
    void Wake() override;  // it also listens while the counters are hidden

private:
    void GiveForJoy(Vec2 position);

    static void Describe(TypeBuilder<CurrencyGiver>& type);
    friend TypeAccess;
};
