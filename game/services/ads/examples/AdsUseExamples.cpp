#include "game/services/ads/examples/AdsUseExamples.h"
#include <type_traits>
#include <utility>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/tasks/Cancelled.h"
#include "engine/ui/Button.h"
#include "game/services/ads/system/AdSystem.h"
#include "game/services/ads/units/IBannerAd.h"
#include "game/services/ads/units/IInterstitialAd.h"
#include "game/services/ads/units/IRewardedAd.h"

void AdsUseExamples::Start() {
    _hideBannerButton->Owner().SetActive(false);
    _showRewardedAdButton->OnClick.Add(this, &AdsUseExamples::ShowRewarded);
    _showBannerButton->OnClick.Add(this, &AdsUseExamples::ShowBanner);
    _showInterstitialButton->OnClick.Add(this, &AdsUseExamples::ShowInterstitial);
    _hideBannerButton->OnClick.Add(this, &AdsUseExamples::HideBanner);
    AdSystem::Instance().RefreshState.Add(this, &AdsUseExamples::Refresh);
    Refresh();
}

void AdsUseExamples::Refresh() {
    const AdSystem& ads = AdSystem::Instance();
    _showRewardedAdButton->Owner().SetActive(ads.TryGetLoaded<IRewardedAd>() != nullptr);
    _showBannerButton->Owner().SetActive(ads.TryGetLoaded<IBannerAd>() != nullptr);
    _showInterstitialButton->Owner().SetActive(ads.TryGetLoaded<IInterstitialAd>() != nullptr);
}

void AdsUseExamples::ShowBanner() {
    HideBanner();
    _bannerAd = AdSystem::Instance().TryGetLoaded<IBannerAd>();
    if (!_bannerAd) return Log::Error("WTF!");
    if (!_bannerAd->Show()) return;
    _showBannerButton->Owner().SetActive(false);
    _hideBannerButton->Owner().SetActive(true);
}

void AdsUseExamples::HideBanner() {
    if (const auto banner = std::exchange(_bannerAd, nullptr)) banner->Hide();
    _showBannerButton->Owner().SetActive(true);
    _hideBannerButton->Owner().SetActive(false);
}

template <class T> Task<> AdsUseExamples::ShowFullScreen(Ref<Button> button) {
    const std::shared_ptr<T> ad = AdSystem::Instance().TryGetLoaded<T>();
    if (!ad) co_return Log::Error("WTF!");
    button->interactable = false;
    try {
        const bool result = co_await ad->ShowAsync();
        if (std::is_same_v<T, IRewardedAd>) Log::Info(result ? "True" : "False");
    } catch (const Cancelled&) {
    } catch (...) {
        Log::Exception(std::current_exception());
    }
    if (button) button->interactable = true;
}

void AdsUseExamples::ShowInterstitial() { ShowFullScreen<IInterstitialAd>(_showInterstitialButton); }

void AdsUseExamples::ShowRewarded() {
    std::exchange(_showTokenSource, CancelSource()).Cancel();
    ShowFullScreen<IRewardedAd>(_showRewardedAdButton);
}

void AdsUseExamples::Describe(TypeBuilder<AdsUseExamples>& type) {
    type.Name("Game", "AdsUseExamples");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_showRewardedAdButton", &AdsUseExamples::_showRewardedAdButton);
    type.Field("_showBannerButton", &AdsUseExamples::_showBannerButton);
    type.Field("_hideBannerButton", &AdsUseExamples::_hideBannerButton);
    type.Field("_showInterstitialButton", &AdsUseExamples::_showInterstitialButton);
}
template struct Registered<AdsUseExamples>;
