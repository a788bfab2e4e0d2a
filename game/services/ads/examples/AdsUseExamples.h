#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class IBannerAd;

/// Shows how each kind of ad is used: a button for each, which is there while such an ad is ready.
class AdsUseExamples : public Component {
protected:
    void Start() override;
    void OnDestroyed() override { _showTokenSource.Cancel(); }

private:
    Ref<Button> _showRewardedAdButton, _showBannerButton, _hideBannerButton, _showInterstitialButton;
    CancelSource _showTokenSource;
    std::shared_ptr<IBannerAd> _bannerAd;

    void Refresh();
    void ShowBanner();
    void HideBanner();
    void ShowInterstitial();
    void ShowRewarded();
    template <class T> Task<> ShowFullScreen(Ref<Button> button);

    static void Describe(TypeBuilder<AdsUseExamples>& type);
    friend TypeAccess;
};
