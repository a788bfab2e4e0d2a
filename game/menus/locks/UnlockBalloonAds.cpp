#include "game/menus/locks/UnlockBalloonAds.h"
#include "engine/core/Date.h"
#include "engine/core/TypeBuilder.h"

void UnlockBalloonAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock(Date::Day);
}

void UnlockBalloonAds::RefreshInteractState() {
    if (!isUnlocked && ShouldBeUnlocked()) Unlock(false);
}

void UnlockBalloonAds::Describe(TypeBuilder<UnlockBalloonAds>& type) {
    type.Name("Game", "UnlockBalloonAds");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockBalloonAds>;
