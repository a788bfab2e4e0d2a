#include "game/menus/locks/UnlockRoombaAds.h"
#include "engine/core/Date.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"

void UnlockRoombaAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock(Date::Second);
}

void UnlockRoombaAds::RewardedAdFailedToShow() { Log::Info("RewardedAdFailedToShow RoombaGift"); }

void UnlockRoombaAds::Describe(TypeBuilder<UnlockRoombaAds>& type) {
    type.Name("Game", "UnlockRoombaAds");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockRoombaAds>;
