#include "game/menus/locks/UnlockPetAds.h"
#include "engine/core/TypeBuilder.h"

void UnlockPetAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock();
}

void UnlockPetAds::Describe(TypeBuilder<UnlockPetAds>& type) {
    type.Name("Game", "UnlockPetAds");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockPetAds>;
