#include "game/menus/locks/BaseUnlockAds.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDShareItem.h"
#include "game/core/sockets/ZDSocket.h"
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
    if (!IsAlive()) co_return;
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

// A locked doll waits on the shelf.
void BaseUnlockAds::MoveButtonAndLock(bool moveToMenu) {
    Ref<ZDECharacterController> doll = Character();
    if (doll && moveToMenu && !doll->IsInMenu()) {
        doll->DraggableObject()->LetGo();
        if (auto seat = doll->Owner().Above<ZDSocket>()) {
            seat->Discard(doll->DraggableObject());  // others may sit there too
            doll->Place().SetRotation({});
            doll->ChangeToStanding();
        }
        doll->ForceAddToMenu();
        if (auto share = doll->Owner().Get<ZDShareItem>()) share->UpdateCurrentGame();
    }
    BaseUnlockButton::MoveButtonAndLock(moveToMenu);  // last, because leaving a socket makes a doll touchable
}

// One who is parked only because its seat is out of view must leave that seat too. What it holds stays behind: nobody
// could take it before the next film.
void BaseUnlockAds::Lock() {
    if (auto doll = Character()) {
        if (!doll->OwnedByMenu()) doll->PullOutFromMenu();
        doll->EmptyHands();
    }
    MoveButtonAndLock(true);
    if (Character()) MoveToMenu();  // not the doll that merely holds a locked thing
}

void BaseUnlockAds::Describe(TypeBuilder<BaseUnlockAds>& type) {
    type.Name("Game", "BaseUnlockAds");
    type.Base<BaseUnlockButton>();
    type.Event("OnRewardedAdShowedSuccesfully", &BaseUnlockAds::OnRewardedAdShowedSuccesfully);
}
template struct Registered<BaseUnlockAds>;
