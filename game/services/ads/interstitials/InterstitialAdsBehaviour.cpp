#include "game/services/ads/interstitials/InterstitialAdsBehaviour.h"
#include <utility>
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/device/Fingers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/visibility/SharedGameCanvas.h"
#include "game/core/world/ZDGameManager.h"
#include "game/services/ads/interstitials/InterstitialBlueprintHolder.h"
#include "game/services/ads/system/AdInForeground.h"
#include "game/services/ads/system/AdSystem.h"
#include "game/services/ads/units/IInterstitialAd.h"

bool InterstitialAdsBehaviour::CanShow() const {
    if (Device::Current().network == "none") return false;
    if (auto game = ZDGameManager::Instance(); game && game->IsUnderWay()) return false;  // the next arrow asks again
    if (AdSystem::Instance().TryGetLoaded<IInterstitialAd>()) return true;
    Log::Info("Interstitial not available");
    return false;
}

bool InterstitialAdsBehaviour::ShowFakeInterstitial() {
    if (!CanShow()) return false;
    Log::Info("Should show Interstitial");
    CoverRoom();
    return true;
}

void InterstitialAdsBehaviour::CoverRoom() {
    // Other fingers may hold something, and the ad would take it.
    if (!Fingers::All().empty()) return CallLater(&InterstitialAdsBehaviour::CoverRoom, Clock::FrameTime);
    if (!CanShow()) return;  // meanwhile one of them has begun a game
    if (!_fakeLoadingScreen)
        _fakeLoadingScreen =
            &Copy(*_interstitialBlueprintHolder->interstitialBlueprint, &SharedGameCanvas::Instance->Owner());
    _fakeLoadingScreen->Place().SetScale({1, 1, 1});
    _fakeLoadingScreen->Place().SetPosition({0, 0, 0});
    CallLater(&InterstitialAdsBehaviour::ShowInterstitialAd, 1);
    CallLater(&InterstitialAdsBehaviour::HideFakeInterstitial, 3);
}

void InterstitialAdsBehaviour::ShowInterstitialAd() {
    CancelCalls(&InterstitialAdsBehaviour::HideFakeInterstitial);
    if (!_isWatching) Watch();
}

Task<> InterstitialAdsBehaviour::Watch() {
    const AdInForeground foreground;
    try {
        if (const auto ad = AdSystem::Instance().TryGetLoaded<IInterstitialAd>()) {
            Log::Info("Show Interstitial Ad!");
            _isWatching = true;
            const bool wasShown = co_await ad->ShowAsync();
            if (wasShown && IsAlive()) OnInterstitialClosed.Raise();
        } else {
            Log::Info("Interstitial Ad not available!");
        }
    } catch (...) {
        Log::Exception(std::current_exception());
    }
    _isWatching = false;
    HideFakeInterstitial();
}

void InterstitialAdsBehaviour::HideFakeInterstitial() {
    if (!_fakeLoadingScreen) return;
    Log::Info("Interstitial should be hidden");
    Destroy(std::exchange(_fakeLoadingScreen, {}));
}

// The game comes back with its title, where an ad that was still to come would open under a finger.
void InterstitialAdsBehaviour::OnPause(bool paused) {
    if (!paused || _isWatching) return;
    CancelCalls();
    HideFakeInterstitial();
}

void InterstitialAdsBehaviour::OnFocus(bool focused) {
    if (!focused) return;
    CancelCalls(&InterstitialAdsBehaviour::HideFakeInterstitial);
    HideFakeInterstitial();
}

void InterstitialAdsBehaviour::Describe(TypeBuilder<InterstitialAdsBehaviour>& type) {
    type.Name("Game", "InterstitialAdsBehaviour");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_interstitialBlueprintHolder", &InterstitialAdsBehaviour::_interstitialBlueprintHolder);
    type.Event("OnInterstitialClosed", &InterstitialAdsBehaviour::OnInterstitialClosed);
    type.Method("ShowFakeInterstitial", &InterstitialAdsBehaviour::ShowFakeInterstitial);
    type.Method("ShowInterstitialAd", &InterstitialAdsBehaviour::ShowInterstitialAd);
    type.Method("HideFakeInterstitial", &InterstitialAdsBehaviour::HideFakeInterstitial);
}
template struct Registered<InterstitialAdsBehaviour>;
