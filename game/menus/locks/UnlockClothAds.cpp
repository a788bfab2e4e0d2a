#include "game/menus/locks/UnlockClothAds.h"
#include "engine/core/TypeBuilder.h"

void UnlockClothAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock();
}

void UnlockClothAds::Describe(TypeBuilder<UnlockClothAds>& type) {
    type.Name("Game", "UnlockClothAds");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockClothAds>;
