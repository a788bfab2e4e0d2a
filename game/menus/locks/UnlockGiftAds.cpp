#include "game/menus/locks/UnlockGiftAds.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"

void UnlockGiftAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock(0);
}

void UnlockGiftAds::RewardedAdFailedToShow() { Log::Info("RewardedAdFailedToShow GiftAds"); }

void UnlockGiftAds::Describe(TypeBuilder<UnlockGiftAds>& type) {
    type.Name("Game", "UnlockGiftAds");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockGiftAds>;
