#include "game/menus/currency/CurrencyBarElement.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"

void CurrencyBarElement::Describe(TypeBuilder<CurrencyBarElement>& type) {
    type.Name("Game", "CurrencyBarElement");
    type.Base<Component>();
    type.Field("textField", &CurrencyBarElement::textField);
    type.Field("icon", &CurrencyBarElement::icon);
}
template struct Registered<CurrencyBarElement>;
