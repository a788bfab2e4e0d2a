#include "game/menus/currency/CurrencyType.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"

WeakObjectDatabase<CurrencyType>& CurrencyType::Database() {
    static auto* database = new WeakObjectDatabase<CurrencyType>;  // never freed: it must outlast every currency
    return *database;
}

void CurrencyType::SetAmount(int amount) {
    if (_amount == amount) return;
    _amount = amount;
    OnAmountChanged.Raise(this, _amount);
}

void CurrencyType::Add(int change) {
    _amount = static_cast<int32_t>(std::clamp<int64_t>(int64_t{_amount} + change, INT32_MIN, INT32_MAX));
    OnAmountChanged.Raise(this, _amount);
}

void CurrencyType::Describe(TypeBuilder<CurrencyType>& type) {
    type.Name("Game", "CurrencyType");
    type.Base<ScriptableObjectWithID>();
    type.Field("_isShared", &CurrencyType::_isShared);
    type.Field("_amount", &CurrencyType::_amount);
    type.Event("OnAmountChanged", &CurrencyType::OnAmountChanged);
    type.Method("ResetAmount", &CurrencyType::ResetAmount);
    type.Method("GiveOneThousandCurrency", &CurrencyType::GiveOneThousandCurrency);
    type.Method("GiveOneHundredCurrency", &CurrencyType::GiveOneHundredCurrency);
    type.Method("GiveOneCurrency", &CurrencyType::GiveOneCurrency);
}
template struct Registered<CurrencyType>;
