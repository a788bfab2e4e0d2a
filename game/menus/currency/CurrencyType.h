#pragma once
#include "game/menus/unlocks/ScriptableObjectWithID.h"
#include "game/menus/unlocks/WeakObjectDatabase.h"

/// A whole-number amount of something that the player collects. `CurrencyManager` keeps it in its file.
class CurrencyType : public ScriptableObjectWithID {
public:
    bool _isShared = false;  // all games on the device see the same amount
    Event<CurrencyType*, int> OnAmountChanged;

    static WeakObjectDatabase<CurrencyType>& Database();
    ~CurrencyType() override { Database().Remove(this); }

    bool IsShared() const { return _isShared; }
    int Amount() const { return _amount; }
    void SetAmount(int amount);  // the same amount again tells nobody
    void Add(int change);        // stops at the ends of the range, and always tells

    void ResetAmount() { SetAmount(0); }
    void GiveOneThousandCurrency() { Add(1000); }
    void GiveOneHundredCurrency() { Add(100); }
    void GiveOneCurrency() { Add(1); }

protected:
    void OnEnabled() override { Database().Add(this); }

private:
    int32_t _amount = 0;

    static void Describe(TypeBuilder<CurrencyType>& type);
    friend TypeAccess;
};

/// For testers.
namespace PowerUpCurrencyAutoTest {
inline void AddPowerup(CurrencyType& currency) { currency.Add(3); }
}
