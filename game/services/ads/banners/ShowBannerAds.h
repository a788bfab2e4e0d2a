#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class IBannerAd;

/// For a scene that always wants a banner: shows one as soon as there is one, and hides it when it is destroyed.
class ShowBannerAds : public Component {
public:
    enum class BannerStatus : int32_t { NullAdSystem, NullBanner, BannerShow, FailedToShow, BannerHide };

    static BannerStatus ShowBanner(bool show);
    void TryShowBannerAds();
    void RetryShowBannerAds();
    void HideBannerAds();

protected:
    void Start() override { TryShowBannerAds(); }
    void OnDestroyed() override { HideBannerAds(); }

private:
    static inline std::weak_ptr<IBannerAd> shown;  // need not be the best one any more when it is to be hidden

    static void Describe(TypeBuilder<ShowBannerAds>& type);
    friend TypeAccess;
};

/// Marks a scene in which banners may be shown. It does nothing.
class EnableBannerBehaviour : public Component {
    static void Describe(TypeBuilder<EnableBannerBehaviour>& type);
    friend TypeAccess;
};
