#include "game/menus/locks/UnlockPetCloth.h"
#include "engine/core/TypeBuilder.h"

void UnlockPetCloth::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock();
}

void UnlockPetCloth::Describe(TypeBuilder<UnlockPetCloth>& type) {
    type.Name("Game", "UnlockPetCloth");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockPetCloth>;
