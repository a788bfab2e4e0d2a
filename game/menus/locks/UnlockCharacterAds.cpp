#include "game/menus/locks/UnlockCharacterAds.h"
#include "engine/core/Date.h"
#include "engine/core/TypeBuilder.h"

void UnlockCharacterAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    OnCharacterAdsWatched.Raise();
    StoreUnlock(Date::Day);
}

void UnlockCharacterAds::Describe(TypeBuilder<UnlockCharacterAds>& type) {
    type.Name("Game", "UnlockCharacterAds");
    type.Base<BaseUnlockAds>();
    type.Event("OnCharacterAdsWatched", &UnlockCharacterAds::OnCharacterAdsWatched);
}
template struct Registered<UnlockCharacterAds>;
