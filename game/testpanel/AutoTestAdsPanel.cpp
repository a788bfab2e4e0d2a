#include "game/testpanel/AutoTestAdsPanel.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/services/ads/system/AdInForeground.h"
#include "game/services/ads/system/AdSystem.h"
#include "game/services/ads/units/IAd.h"
#include "game/services/ads/units/IBannerAd.h"
#include "game/services/ads/units/IInterstitialAd.h"
#include "game/services/ads/units/IRewardedAd.h"
#include "game/testpanel/AutoTestRows.h"

void AutoTestAdsPanel::Start() {
    CreateInstantAD();
    CreateAllButtons();
    AdSystem::Instance().RefreshState.Add(this, &AutoTestAdsPanel::RefreshState);
    RefreshState();  // the page is opened long after the units have loaded
}

void AutoTestAdsPanel::CreateInstantAD() {
    instantRow = AutoTestRows::Add(*_adsBlueprints, *_spawnLocation, "InstantRewards").Get<AutoTestAdsButton>();
    if (!instantRow) return;
    instantRow->name->text = InstantADText;
    instantRow->buttonText->text = InstantADDeactiveStatus;
    instantRow->button->OnClick.Add(this, &AutoTestAdsPanel::FlipInstantAds);
}

void AutoTestAdsPanel::FlipInstantAds() {
    _instantAds = !_instantAds;
    instantRow->buttonText->text = _instantAds ? InstantADActiveStatus : InstantADDeactiveStatus;
}

void AutoTestAdsPanel::CreateAllButtons() {
    for (const auto& ad : AdSystem::Instance().Get<IAd>())
        if (!dynamic_cast<IBannerAd*>(ad.get())) CreateButton(ad);
}

void AutoTestAdsPanel::CreateButton(const std::shared_ptr<IAd>& ad) {
    const auto row = AutoTestRows::Add(*_adsBlueprints, *_spawnLocation, ad->ClassName()).Get<AutoTestAdsButton>();
    if (!row) return;
    row->name->text = ad->ClassName();
    row->buttonText->text = AdsButtonText;
    row->ad = ad;
    row->button->interactable = false;
    AutoTestRows::Bind(*row->button, {this, &AutoTestAdsPanel::WatchRow, int(trackInstances.size())});
    trackInstances.emplace_back(&row->Owner());
}

void AutoTestAdsPanel::CreateInterstitialButton() {
    if (const auto ad = AdSystem::Instance().TryGetLoaded<IInterstitialAd>()) CreateButton(ad);
}

void AutoTestAdsPanel::CreateRewardedButton() {
    if (const auto ad = AdSystem::Instance().TryGetLoaded<IRewardedAd>()) CreateButton(ad);
}

void AutoTestAdsPanel::CreateAdsButtons() {
    CreateInterstitialButton();
    CreateRewardedButton();
}

void AutoTestAdsPanel::RefreshState() {
    for (const auto& instance : trackInstances) {
        const AutoTestAdsButton& row = *instance->Get<AutoTestAdsButton>();
        row.button->interactable = row.ad->LoadState() == AdLoadState::Loaded;
    }
}

void AutoTestAdsPanel::WatchRow(int index) { AutoTestShowAd(trackInstances.at(index)->Get<AutoTestAdsButton>()->ad); }

Task<> AutoTestAdsPanel::AutoTestShowAd(std::shared_ptr<IAd> ad) {
    if (isWatching) co_return;
    const AdInForeground foreground;
    isWatching = true;
    try {
        Log::Info("Watching ad from " + ad->NetworkName + " pressed on " + ad->ClassName());
        if (auto* rewarded = dynamic_cast<IRewardedAd*>(ad.get())) {
            const bool result = co_await rewarded->ShowAsync();
            Log::Info(result ? "rewarded True" : "rewarded False");
        } else if (auto* interstitial = dynamic_cast<IInterstitialAd*>(ad.get())) {
            const bool result = co_await interstitial->ShowAsync();
            Log::Info(result ? "interstitial True" : "interstitial False");
        } else {
            Log::Info(ad->ClassName() + " state is " + NameOf(ad->LoadState()));
        }
    } catch (...) {
        Log::Exception(std::current_exception());
    }
    isWatching = false;
}

void AutoTestAdsButton::Describe(TypeBuilder<AutoTestAdsButton>& type) {
    type.Name("Game", "AutoTestAdsButton");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("name", &AutoTestAdsButton::name);
    type.Field("button", &AutoTestAdsButton::button);
    type.Field("buttonText", &AutoTestAdsButton::buttonText);
}
template struct Registered<AutoTestAdsButton>;

void AutoTestAdsPanel::Describe(TypeBuilder<AutoTestAdsPanel>& type) {
    type.Name("Game", "AutoTestAdsPanel");
    type.Base<AutoTestBase>();
    type.NeverSaved();
    type.Field("_instantAds", &AutoTestAdsPanel::_instantAds);
    type.Field("_spawnLocation", &AutoTestAdsPanel::_spawnLocation);
    type.Field("_adsBlueprints", &AutoTestAdsPanel::_adsBlueprints);
    type.Method("WatchRow", &AutoTestAdsPanel::WatchRow);
}
template struct Registered<AutoTestAdsPanel>;
