#include "game/menus/locks/AdLocks.h"
#include "engine/core/Date.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"

void UnlockBalloonAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock(Date::Day);
}

void UnlockBalloonAds::RefreshInteractState() {
    if (!CanInteract()) MoveButtonBackAndUnlock();
    else if (!isUnlocked) MoveButtonAndLock(true);
}

void UnlockCharacterAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    OnCharacterAdsWatched.Raise();
    StoreUnlock(Date::Day);
}

void UnlockClothAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock();
}

void UnlockClothAds::Lock() {
    Place().SetPosition(customLocalPosition);
    ShowButton(true);
    if (auto body = Owner().Get<Body>()) body->SetSimulated(true);
}

void UnlockGiftAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock(0);
}

void UnlockGiftAds::RewardedAdFailedToShow() { Log::Info("RewardedAdFailedToShow GiftAds"); }

void UnlockPetAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock();
}

void UnlockPetCloth::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock();
}

void UnlockRoombaAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock(Date::Second);
}

void UnlockRoombaAds::RewardedAdFailedToShow() { Log::Info("RewardedAdFailedToShow RoombaGift"); }

void SpecialRoomUnlockButton::Describe(TypeBuilder<SpecialRoomUnlockButton>& type) {
    type.Name("Game", "SpecialRoomUnlockButton");
    type.Base<BaseUnlockAds>();
}
template struct Registered<SpecialRoomUnlockButton>;

void UnlockBalloonAds::Describe(TypeBuilder<UnlockBalloonAds>& type) {
    type.Name("Game", "UnlockBalloonAds");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockBalloonAds>;

void UnlockCharacterAds::Describe(TypeBuilder<UnlockCharacterAds>& type) {
    type.Name("Game", "UnlockCharacterAds");
    type.Base<BaseUnlockAds>();
    type.Event("OnCharacterAdsWatched", &UnlockCharacterAds::OnCharacterAdsWatched);
}
template struct Registered<UnlockCharacterAds>;

void UnlockClothAds::Describe(TypeBuilder<UnlockClothAds>& type) {
    type.Name("Game", "UnlockClothAds");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockClothAds>;

void UnlockGiftAds::Describe(TypeBuilder<UnlockGiftAds>& type) {
    type.Name("Game", "UnlockGiftAds");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockGiftAds>;

void UnlockPetAds::Describe(TypeBuilder<UnlockPetAds>& type) {
    type.Name("Game", "UnlockPetAds");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockPetAds>;

void UnlockPetCloth::Describe(TypeBuilder<UnlockPetCloth>& type) {
    type.Name("Game", "UnlockPetCloth");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockPetCloth>;

void UnlockRoombaAds::Describe(TypeBuilder<UnlockRoombaAds>& type) {
    type.Name("Game", "UnlockRoombaAds");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockRoombaAds>;
