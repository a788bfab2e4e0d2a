#include "game/menus/locks/UnlockClothAds.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Body.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void UnlockClothAds::RewardedAdShowedSuccessfully() {
    BaseUnlockAds::RewardedAdShowedSuccessfully();
    StoreUnlock();
}

void UnlockClothAds::Lock() {
    Place().SetPosition(customLocalPosition);
    ShowButton(true);
    if (auto body = Owner().Get<Body>()) body->SetSimulated(true);
}

void UnlockClothAds::Describe(TypeBuilder<UnlockClothAds>& type) {
    type.Name("Game", "UnlockClothAds");
    type.Base<BaseUnlockAds>();
}
template struct Registered<UnlockClothAds>;
