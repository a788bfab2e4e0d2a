#pragma once
#include <optional>
#include "engine/scene/tasks/Task.h"
#include "game/menus/locks/BaseUnlockButton.h"

/// A lock that a tap on it and a watched ad open. Each subclass says for how long.
class BaseUnlockAds : public BaseUnlockButton {
public:
    static inline Event<std::string> OnUnlockedItem;  // with the tag's name

    Event<> OnRewardedAdShowedSuccesfully;

    bool CanInteract() const override;

protected:
    void Start() override;
    void Clicked(Object*, Vec2) override { ShowAdAsyncRewardedAd(); }

    virtual void RewardedAdShowedSuccessfully();
    virtual void RewardedAdFailedToShow() {}
    void StoreUnlock(std::optional<int64_t> duration = {});  // in the ticks of `Date`; none: for good

private:
    Task<> ShowAdAsyncRewardedAd();

    static void Describe(TypeBuilder<BaseUnlockAds>& type);
    friend TypeAccess;
};
