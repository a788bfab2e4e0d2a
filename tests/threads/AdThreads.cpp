#include <atomic>
#include <thread>
#include "engine/device/Device.h"
#include "game/services/ads/config/DirectAdsConfig.h"
#include "game/services/ads/config/GatedAdsConfig.h"
#include "game/services/ads/config/MediationAdsConfig.h"
#include "game/services/ads/installers/DirectAdSystemInstaller.h"
#include "game/services/ads/installers/GatedAdSystemInstaller.h"
#include "game/services/ads/installers/MediationAdSystemInstaller.h"
#include "game/services/ads/networks/AdSdks.h"
#include "game/services/ads/units/IBannerAd.h"
#include "game/services/ads/units/IInterstitialAd.h"
#include "game/services/ads/units/IRewardedAd.h"
#include "tests/game/Playroom.h"
#include "tests/game/services/ScriptedNetwork.h"

/// Built with the thread sanitizer, which ends the program with a failure when it has seen a race.
class AdThreads : public Playroom {
protected:
    AdList units;
    int shown = 0;

    void MakeAllNine() {
        game->listenToFocusUnfocus = false;
        for (const AdList& more :
             {MediationAdSystemInstaller::CreateAds(*Assets::Load<MediationAdsConfig>("MediationAdsConfiguration")),
              DirectAdSystemInstaller::CreateAds(*Assets::Load<DirectAdsConfig>("DirectAdsConfiguration")),
              GatedAdSystemInstaller::CreateAds(*Assets::Load<GatedAdsConfig>("GatedAdsConfiguration"))})
            units.insert(units.end(), more.begin(), more.end());
    }

    /// Keeps the main thread busy with everything that it does to a unit.
    void UseThem(int frames) {
        for (int frame = 0; frame < frames; ++frame, Step())
            for (const auto& ad : units) {
                if (!ad->CanBeDisplayed()) {
                    if (ad->LoadState() != AdLoadState::Loading) ad->RequestAsync({});
                } else if (auto* banner = dynamic_cast<IBannerAd*>(ad.get())) {
                    if (banner->IsVisible()) banner->Hide();
                    else banner->Show();
                } else if (frame % 30 == 0) {
                    ++shown;
                    if (auto* rewarded = dynamic_cast<IRewardedAd*>(ad.get())) rewarded->ShowAsync();
                    else dynamic_cast<IInterstitialAd&>(*ad).ShowAsync();
                }
            }
    }
};

TEST_F(AdThreads, TheStandInsAnswerFromWorkers) {
    DeviceAds& ads = Device::Current().ads;
    ads.mediation = ads.direct = ads.gated = {true, 0, "worker", 0.1f, "readyAgain", "fills", "fills"};
    const AdSdks& sdks = AdSdks::Current() = AdSdks::StandIns();
    MakeAllNine();
    for (const auto& sdk : {sdks.mediation, sdks.direct, sdks.gated}) sdk->Start();
    UseThem(300);
    EXPECT_GE(shown, 50);
}

TEST_F(AdThreads, AnyAnswerMayComeFromAnyThreadAtAnyMoment) {
    const auto sdk = std::make_shared<ScriptedNetwork>();
    AdSdks::Current() = {sdk, sdk, sdk};
    MakeAllNine();
    std::atomic<int> told = 0;
    std::atomic<bool> isOver = false;
    std::vector<std::jthread> threads;
    for (AdKind kind : {AdKind::Rewarded, AdKind::Interstitial, AdKind::Banner})
        threads.emplace_back([&, kind] {
            for (int i = 0; !isOver.load(std::memory_order_relaxed); ++i) {
                for (int placement : {0, int(kind) + 1}) sdk->Tell({kind, AdOutcome(i % 11), placement});
                told.fetch_add(1, std::memory_order_relaxed);  // orders nothing, so it hides no race
                std::this_thread::sleep_for(std::chrono::microseconds(500));
            }
        });
    // A busy machine may tell a thousand answers between two frames.
    while (told.load(std::memory_order_relaxed) < 1000 || shown == 0) UseThem(1);
    units.clear();  // while answers for them are on their way
    isOver.store(true, std::memory_order_relaxed);
    threads.clear();
    Step(2);
}
