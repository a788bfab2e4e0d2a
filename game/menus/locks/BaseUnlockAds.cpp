#include "game/menus/locks/BaseUnlockAds.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/menus/unlocks/ObjectUniqueTag.h"
#include "game/menus/unlocks/PersistentUnlockTagsBehaviour.h"
#include "game/services/ads/system/AdInForeground.h"
#include "game/services/ads/system/AdSystem.h"
#include "game/services/ads/units/IRewardedAd.h"

bool BaseUnlockAds::CanInteract() const {
    return BaseUnlockButton::CanInteract() && AdSystem::Instance().TryGetLoaded<IRewardedAd>();
}

void BaseUnlockAds::Start() {
    BaseUnlockButton::Start();
    if (!objectTag) return;
    AdSystem::Instance().RefreshState.Add(this, &BaseUnlockAds::RefreshInteractState);
    RefreshInteractState();
}

Task<> BaseUnlockAds::ShowAdAsyncRewardedAd() {
    if (AdInForeground::IsUp()) co_return;  // of this lock, or of one that another finger has tapped
    auto ad = AdSystem::Instance().TryGetLoaded<IRewardedAd>();
    if (!ad) co_return RewardedAdFailedToShow();

    bool earned = false;
    try {
        const AdInForeground foreground;
        Task<bool> show = ad->ShowAsync();
        earned = co_await show;
    } catch (...) {
        Log::Exception(std::current_exception());
    }
    // A save behind the film may have built this lock anew. What was earned is its tag's, which has stayed.
    if (earned) RewardedAdShowedSuccessfully();
    else RewardedAdFailedToShow();
}

void BaseUnlockAds::RewardedAdShowedSuccessfully() {
    OnRewardedAdShowedSuccesfully.Raise();
    OnUnlockedItem.Raise(objectTag->name);
}

void BaseUnlockAds::StoreUnlock(std::optional<int64_t> duration) {
    PersistentUnlockTagsBehaviour::Instance()->Unlock(*objectTag, duration);
}

void BaseUnlockAds::Describe(TypeBuilder<BaseUnlockAds>& type) {
    type.Name("Game", "BaseUnlockAds");
    type.Base<BaseUnlockButton>();
    type.Event("OnRewardedAdShowedSuccesfully", &BaseUnlockAds::OnRewardedAdShowedSuccesfully);
}
template struct Registered<BaseUnlockAds>;
