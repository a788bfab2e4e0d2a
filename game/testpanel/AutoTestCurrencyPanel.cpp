#include "game/testpanel/AutoTestCurrencyPanel.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/menus/currency/CurrencyType.h"
#include "game/testpanel/AutoTestRows.h"

void AutoTestCurrencyPanel::Start() {
    if (EditionOfApp() == Edition::Home) CreateHomeCurrencies();
    else CreateOtherGameCurrency(EditionOfApp() == Edition::Arcade ? _arcadeCurrency : _otherGameCurrency);
}

void AutoTestCurrencyPanel::CreateHomeCurrencies() {
    for (const auto& currency : _homeCurrencies) CreateOtherGameCurrency(currency);
}

void AutoTestCurrencyPanel::CreateOtherGameCurrency(CurrencyType* currency) {
    if (!currency) return;
    const std::string title = AutoTestRows::Without(currency->name, CurrencyConventionName);
    const auto row =
        AutoTestRows::Add(*_currencyBlueprint, *_spawnLocation, title + "Row").Get<AutoTestCurrencyButton>();
    if (!row) return;
    row->currencyTitle->text = title;
    row->firstButton->OnClick.Add(currency, &CurrencyType::GiveOneCurrency);
    row->secondButton->OnClick.Add(currency, &CurrencyType::GiveOneHundredCurrency);
    row->thirdButton->OnClick.Add(currency, &CurrencyType::GiveOneThousandCurrency);
    row->resetButton->OnClick.Add(currency, &CurrencyType::ResetAmount);
}

void AutoTestCurrencyButton::Describe(TypeBuilder<AutoTestCurrencyButton>& type) {
    type.Name("Game", "AutoTestCurrencyButton");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("currencyTitle", &AutoTestCurrencyButton::currencyTitle);
    type.Field("firstButton", &AutoTestCurrencyButton::firstButton);
    type.Field("secondButton", &AutoTestCurrencyButton::secondButton);
    type.Field("thirdButton", &AutoTestCurrencyButton::thirdButton);
    type.Field("resetButton", &AutoTestCurrencyButton::resetButton);
}
template struct Registered<AutoTestCurrencyButton>;

void AutoTestCurrencyPanel::Describe(TypeBuilder<AutoTestCurrencyPanel>& type) {
    type.Name("Game", "AutoTestCurrencyPanel");
    type.Base<AutoTestBase>();
    type.NeverSaved();
    type.Field("_spawnLocation", &AutoTestCurrencyPanel::_spawnLocation);
    type.Field("_currencyBlueprint", &AutoTestCurrencyPanel::_currencyBlueprint);
    type.Field("_homeCurrencies", &AutoTestCurrencyPanel::_homeCurrencies);
    type.Field("_arcadeCurrency", &AutoTestCurrencyPanel::_arcadeCurrency);
    type.Field("_otherGameCurrency", &AutoTestCurrencyPanel::_otherGameCurrency);
}
template struct Registered<AutoTestCurrencyPanel>;
