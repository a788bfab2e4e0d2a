#include "game/services/ads/banners/ShowBannerAds.h"
#include <array>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/services/ads/system/AdSystem.h"
#include "game/services/ads/units/IBannerAd.h"

static std::string NameOfBannerStatus(ShowBannerAds::BannerStatus status) {
    return std::array{"NullAdSystem", "NullBanner", "BannerShow", "FailedToShow", "BannerHide"}.at(size_t(status));
}

ShowBannerAds::BannerStatus ShowBannerAds::ShowBanner(bool show) {
    Log::Info(std::string("banner ads bool ") + (show ? "True" : "False"));
    std::shared_ptr<IBannerAd> banner = shown.lock();
    if (!banner || !banner->IsVisible()) banner = AdSystem::Instance().TryGetLoaded<IBannerAd>();
    if (!banner) {
        Log::Info("AdSystem.Instance.BannerAd is null,waiting for initialization");
        return BannerStatus::NullBanner;
    }
    if (!show) {
        Log::Info("banner ads hide bannerAds");
        banner->Hide();
        return BannerStatus::BannerHide;
    }
    shown = banner;
    return banner->IsVisible() || banner->Show() ? BannerStatus::BannerShow : BannerStatus::FailedToShow;
}

void ShowBannerAds::TryShowBannerAds() {
    const BannerStatus status = ShowBanner(true);
    Log::Info("banner ads tryshowbennerads result " + NameOfBannerStatus(status));
    if (status == BannerStatus::BannerShow) return;
    CancelCalls(&ShowBannerAds::RetryShowBannerAds);
    CallRepeatedly(&ShowBannerAds::RetryShowBannerAds, 1, 10);
}

void ShowBannerAds::RetryShowBannerAds() {
    const BannerStatus status = ShowBanner(true);
    Log::Info("banner ads retryshowbannerads result " + NameOfBannerStatus(status));
    if (status == BannerStatus::BannerShow) CancelCalls(&ShowBannerAds::RetryShowBannerAds);
}

void ShowBannerAds::HideBannerAds() {
    CancelCalls(&ShowBannerAds::RetryShowBannerAds);
    ShowBanner(false);
}

void ShowBannerAds::Describe(TypeBuilder<ShowBannerAds>& type) {
    type.Name("Game", "ShowBannerAds");
    type.Base<Component>();
    type.NeverSaved();
    type.Method("TryShowBannerAds", &ShowBannerAds::TryShowBannerAds);
    type.Method("RetryShowBannerAds", &ShowBannerAds::RetryShowBannerAds);
    type.Method("HideBannerAds", &ShowBannerAds::HideBannerAds);
}
template struct Registered<ShowBannerAds>;

void EnableBannerBehaviour::Describe(TypeBuilder<EnableBannerBehaviour>& type) {
    type.Name("Game", "EnableBannerBehaviour");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<EnableBannerBehaviour>;
