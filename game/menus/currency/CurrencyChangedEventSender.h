#pragma once
#include <string>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class AnalyticEventPipe;
class CurrencyType;
struct IChangeCurrency;

/// Reports to the analytics what the `IChangeCurrency` on its object gives and takes.
class CurrencyChangedEventSender : public Component {
public:
    Ref<AnalyticEventPipe> eventPipe;
    std::string eventName;  // what the change came from

protected:
    void Start() override;

private:
    Ref<IChangeCurrency> currencyChanger;

    void Report(CurrencyType* currency, int change);

    static void Describe(TypeBuilder<CurrencyChangedEventSender>& type);
    friend TypeAccess;
};
