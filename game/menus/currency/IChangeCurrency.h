#pragma once
#include "engine/core/Event.h"
#include "game/core/Engine.h"

class CurrencyType;

/// A component that changes a currency and tells by how much.
struct IChangeCurrency {
    Event<CurrencyType*, int> CurrencyChanged;

    static void Describe(TypeBuilder<IChangeCurrency>& type);

protected:
    ~IChangeCurrency() = default;
};
