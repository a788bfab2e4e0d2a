#pragma once
#include "game/testpanel/AutoTestBase.h"

class CurrencyType;

/// One row of the currency page.
class AutoTestCurrencyButton : public Component {
public:
    Ref<Label> currencyTitle;
    Ref<Button> firstButton, secondButton, thirdButton, resetButton;

private:
    static void Describe(TypeBuilder<AutoTestCurrencyButton>& type);
    friend TypeAccess;
};

/// The page on which a tester adds to the currencies of this edition of the app, or empties them.
class AutoTestCurrencyPanel : public AutoTestBase {
public:
    static constexpr const char* CurrencyConventionName = "CurrencyOfType_";

    void Verification() override {}
    void CreateOtherGameCurrency(CurrencyType* currency);  // none makes no row
    void CreateHomeCurrencies();

protected:
    void Start() override;

private:
    Ref<Transform> _spawnLocation;
    Ref<SceneObject> _currencyBlueprint;
    std::vector<Ref<CurrencyType>> _homeCurrencies;
    Ref<CurrencyType> _arcadeCurrency, _otherGameCurrency;

    static void Describe(TypeBuilder<AutoTestCurrencyPanel>& type);
    friend TypeAccess;
};
