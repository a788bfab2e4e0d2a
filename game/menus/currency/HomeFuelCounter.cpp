#include "game/menus/currency/HomeFuelCounter.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Label.h"
#include "game/menus/currency/CurrencyType.h"

void HomeFuelCounter::Start() {
    fuelCurrency->OnAmountChanged.Add(this, &HomeFuelCounter::ShowAmount);
    ShowAmount(fuelCurrency, fuelCurrency->Amount());
}

void HomeFuelCounter::ShowAmount(CurrencyType* currency, int) { text->text = std::to_string(currency->Amount()); }

void HomeFuelCounter::Describe(TypeBuilder<HomeFuelCounter>& type) {
    type.Name("Game", "HomeFuelCounter");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("fuelCurrency", &HomeFuelCounter::fuelCurrency);
    type.Field("text", &HomeFuelCounter::text);
}
template struct Registered<HomeFuelCounter>;
