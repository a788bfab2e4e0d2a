#include "game/menus/currency/CurrencyChangedEventSender.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/menus/currency/CurrencyType.h"
#include "game/menus/currency/IChangeCurrency.h"
#include "game/services/analytics/AnalyticEventPipe.h"

void CurrencyChangedEventSender::Start() {
    currencyChanger = Owner().Get<IChangeCurrency>();
    currencyChanger->CurrencyChanged.Add(this, &CurrencyChangedEventSender::Report);
}

void CurrencyChangedEventSender::Report(CurrencyType* currency, int change) {
    eventPipe->InvokeCustomEvent(change < 1 ? "currency_spent" : "currency_earned",
                                 {{"currency", currency->name}, {"amount", int64_t{change}}, {"from", eventName}});
}

void CurrencyChangedEventSender::Describe(TypeBuilder<CurrencyChangedEventSender>& type) {
    type.Name("Game", "CurrencyChangedEventSender");
    type.Base<Component>();
    type.Field("eventPipe", &CurrencyChangedEventSender::eventPipe);
    type.Field("eventName", &CurrencyChangedEventSender::eventName);
}
template struct Registered<CurrencyChangedEventSender>;
