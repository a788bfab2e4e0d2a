#include "engine/device/Device.h"
#include "engine/device/json/Json.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/Steps.h"
#include "game/services/ads/config/AdKeyConfig.h"
#include "game/services/ads/config/DirectAdsConfig.h"
#include "game/services/ads/drivers/DirectInterstitialAd.h"
#include "game/services/ads/drivers/GatedBannerAd.h"
#include "game/services/ads/drivers/MediationBannerAd.h"
#include "game/services/ads/installers/DirectAdSystemInstaller.h"
#include "game/services/ads/installers/GatedAdSystemInstaller.h"
#include "game/services/ads/installers/MediationAdSystemInstaller.h"
#include "game/services/ads/installers/MediationUtilBehaviour.h"
#include "game/services/ads/networks/AdScreen.h"
#include "game/services/ads/networks/AdSdks.h"
#include "game/services/ads/system/AdSystem.h"
#include "game/services/ads/system/GamePauser.h"
#include "game/services/ads/system/LoadAdSystem.h"
#include "game/services/ads/units/IInterstitialAd.h"
#include "game/services/ads/units/IRewardedAd.h"
#include "tests/game/Heard.h"
#include "tests/game/Playroom.h"
#include "tests/game/services/ScriptedNetwork.h"

class AdDrivers : public Playroom, public Tracked {
public:
    std::string log;
    std::vector<AdImpressionData> impressions;

    void Note(const LogLine& line) { log += line.text + "\n"; }
    void NoteImpression(const AdImpressionData& data) { impressions.push_back(data); }

protected:
    AdSystem system;
    DeviceAds& ads = Device::Current().ads;
    std::shared_ptr<ScriptedNetwork> sdk = std::make_shared<ScriptedNetwork>();

    AdDrivers() {
        Log::OnLine.Add(this, &AdDrivers::Note);
        AdSdks::Current() = AdSdks::StandIns();
        ads = {};
    }
    ~AdDrivers() override {
        std::vector<Ref<LoadAdSystem>> loaders;
        Scenes::All(loaders, Where::Loaded, Inactive::Include);
        for (const auto& loader : loaders) DestroyNow(&loader->Owner());
    }

    void Everywhere(const std::string& behaviour, const std::string& thread = "main") {
        ads.mediation = ads.direct = ads.gated = {true, 0.1f, thread, 1, behaviour, behaviour, behaviour};
    }
    void Install(float seconds) {
        game->listenToFocusUnfocus = false;
        system.InitializeAsync({{std::make_shared<MediationAdSystemInstaller>(), "mediation"},
                                {std::make_shared<DirectAdSystemInstaller>(), "direct"},
                                {std::make_shared<GatedAdSystemInstaller>(), "gated"}},
                               {});
        Step(Clock::Frames(seconds));
    }
    static bool IsAdOnScreen() { return Scenes::First<AdScreen>(Where::Loaded); }
    static Task<bool> Show(IAd& ad) {
        auto* rewarded = dynamic_cast<IRewardedAd*>(&ad);
        return rewarded ? rewarded->ShowAsync() : dynamic_cast<IInterstitialAd&>(ad).ShowAsync();
    }
};

TEST_F(AdDrivers, SilentNetworksBlockNoOther) {
    ads.mediation.after = -1;
    ads.direct.starts = false;
    Install(12);
    auto ad = system.TryGetLoaded<IRewardedAd>();
    ASSERT_TRUE(ad);
    EXPECT_EQ(ad->NetworkName, "gated");
}

TEST_F(AdDrivers, EveryShowEndsAndTheUnitComesBack) {
    struct Case {
        std::string behaviour;
        float seconds;   // by which the show has ended
        bool isWatched;  // what it answers
    };
    const Case cases[] = {{"fills", 1.2f, true},        {"readyAgain", 1.2f, true},   {"outOfOrder", 2.2f, true},
                          {"failsToShow", 3.2f, false}, {"neverTells", 14.2f, false}, {"neverEnds", 93.2f, false}};
    Everywhere("fills");
    Install(1);
    const auto units = system.Get<IAd>([](IAd& ad) { return !dynamic_cast<IBannerAd*>(&ad); });
    ASSERT_EQ(units.size(), 6u);
    for (const char* thread : {"main", "worker"})
        for (const Case& test : cases)
            for (const auto& ad : units) {
                SCOPED_TRACE(ad->ClassName() + " " + test.behaviour + " " + thread);
                Everywhere(test.behaviour, thread);
                ASSERT_TRUE(ad->CanBeDisplayed());
                const Task<bool> show = Show(*ad);
                EXPECT_EQ(IsAdOnScreen(), test.behaviour != "failsToShow");
                if (!show.IsDone()) {
                    const Task<bool> second = Show(*ad);
                    EXPECT_THROW(second.Result(), std::logic_error);
                }
                for (int left = Clock::Frames(test.seconds); left > 0 && !show.IsDone(); --left) Step();
                ASSERT_TRUE(show.IsDone());
                // Only the mediation network may report a reward after the close.
                const bool isRewardLate = test.behaviour == "outOfOrder" && dynamic_cast<IRewardedAd*>(ad.get());
                EXPECT_EQ(show.Result(), test.isWatched && (!isRewardLate || ad->NetworkName == "mediation"));
                Step(90);
                EXPECT_FALSE(IsAdOnScreen());
            }
}

TEST_F(AdDrivers, AnAdThatNeverOpensIsSoonGivenUp) {
    auto ad = std::make_shared<DirectInterstitialAd>(sdk);
    sdk->Tell({AdKind::Interstitial, AdOutcome::Loaded});
    const Task<bool> show = ad->ShowAsync();
    Step(9 * 60);
    EXPECT_FALSE(show.IsDone());
    Step(2 * 60);
    ASSERT_TRUE(show.IsDone());
    EXPECT_FALSE(show.Result() || ad->CanBeDisplayed());
}

TEST_F(AdDrivers, ABannerIsOnScreenOnlyWhileTheGameShowsIt) {
    Everywhere("fills");
    Install(0.1f);
    ASSERT_EQ(system.Get<IBannerAd>().size(), 3u);
    EXPECT_FALSE(system.Get<IBannerAd>().back()->Show()) << "not loaded yet";
    Step(30);
    for (const auto& banner : system.Get<IBannerAd>()) {
        SCOPED_TRACE(banner->ClassName());
        EXPECT_FALSE(IsAdOnScreen());
        EXPECT_TRUE(banner->Show());
        Step(2);
        EXPECT_TRUE(IsAdOnScreen() && banner->IsVisible());
        banner->SetEnabled(false);
        Step();
        EXPECT_FALSE(IsAdOnScreen() || banner->IsVisible() || banner->Show());
    }
}

TEST_F(AdDrivers, TheMediationBannerKnowsItsSize) {
    struct Case {
        const char* preset;
        int percent;  // 0: no custom size
        float width, dpi;
        const char* asked;
        int pixels;
    };
    const Case cases[] = {{"BANNER", 0, 1920, 320, "BANNER", 104},      {"BANNER", 0, 1920, 180, "BANNER", 58},
                          {"SMART", 0, 720, 160, "SMART", 52},          {"SMART", 0, 721, 160, "SMART", 92},
                          {"RECTANGLE", 0, 721, 160, "RECTANGLE", 252}, {"LARGE", 100, 2048, 320, "728x90", 104},
                          {"LARGE", 50, 2048, 320, "BANNER", 104},      {"LARGE", 101, 2048, 320, "BANNER", 104}};
    Device& device = Device::Current();
    for (const Case& test : cases) {
        device.screen.x = test.width, device.dpi = test.dpi;
        sdk->calls.clear();
        auto banner = std::make_shared<MediationBannerAd>(
            sdk, test.preset, 1, MediationCustomBannerSize{test.percent > 0, test.percent}, false);
        banner->RequestAsync({});
        EXPECT_EQ(banner->SizeInPixels(), test.pixels) << test.preset << " " << test.percent;
        EXPECT_EQ(sdk->calls,
                  "banner.size=" + std::string(test.asked) + " banner.adaptive=false banner.position=top load0 ");
    }
    device.screen.x = 1920, device.dpi = 240;
    sdk->Tell({AdKind::Banner, AdOutcome::Empty});
    Step(2);
}

TEST_F(AdDrivers, ARequestHearsOnlyItsOwnAnswerAndCanBeCancelled) {
    auto banner = std::make_shared<GatedBannerAd>(sdk, 7, GatedBannerAdsConfig());
    CancelSource source;
    const Task<AdLoadState> request = banner->RequestAsync(source.Token());
    const Task<AdLoadState> second = banner->RequestAsync({});
    EXPECT_THROW(second.Result(), std::logic_error);
    sdk->Tell({AdKind::Banner, AdOutcome::Loaded, 8});
    sdk->Tell({AdKind::Rewarded, AdOutcome::Loaded, 7});
    Step(2);
    EXPECT_EQ(banner->LoadState(), AdLoadState::Loading);
    source.Cancel();
    Step(2);
    EXPECT_TRUE(request.IsCancelled());
    EXPECT_EQ(banner->LoadState(), AdLoadState::LoadCanceled);
    sdk->Tell({AdKind::Banner, AdOutcome::AlreadyLoaded, 7});
    EXPECT_EQ(banner->LoadState(), AdLoadState::Loaded);
}

TEST_F(AdDrivers, EveryMediationUnitHearsOfEveryImpression) {
    Everywhere("fills");
    Install(1);
    for (const auto& ad : system.Get<IAd>())
        if (auto* unit = dynamic_cast<MediationImpressions*>(ad.get()))
            unit->OnAdImpressionDataReceived.Add(this, &AdDrivers::NoteImpression);
    const auto banner = system.TryGetLoaded<IBannerAd>();
    banner->Show();
    banner->Hide();
    ASSERT_EQ(impressions.size(), 3u);
    EXPECT_EQ(impressions[0].AdPlatform + impressions[0].AdUnit + impressions[0].AdCurrency, "mediationbannerUSD");
}

TEST_F(AdDrivers, TheSdksAreToldTheirSettingsInOrderAndTheLogNoSecret) {
    AdSdks::Current() = {sdk, sdk, sdk};
    Json::ReadOver(R"({"_androidKey": "secret-key"})", *Assets::Load<MediationAdsConfig>("MediationAdsConfiguration"));
    Json::ReadOver(R"({"_developerId": "secret-id", "_securityToken": "secret-token"})",
                   *Assets::Load<DirectAdsConfig>("DirectAdsConfiguration"));
    Json::ReadOver(R"({"_banner": {"Android": 4294967305}})", *Assets::Load<AdKeyConfig>("GatedAdKeys"));
    Install(1);
    size_t at = 0;
    for (const char* next :
         {"metaData.is_child_directed=true key=secret-key adUnits=rewarded,interstitial,banner start "
          "trackNetworkState=true",
          "publisherId=secret-id securityToken=secret-token start", "logging=true start",
          "rewarded.testMode=true rewarded.backButton=true rewarded.closeButton=withWarning rewarded.closeAtEnd=true "
          "rewarded.applySettings",
          "banner.testMode=true banner.position=top banner.size=728x90",
          "interstitial.testMode=true interstitial.backButton=true interstitial.orientation=landscape", "load9 "})
        ASSERT_NE(at = sdk->calls.find(next, at), std::string::npos) << next << " in " << sdk->calls;
    Step();
    EXPECT_NE(log.find("AdSystem initialized!"), std::string::npos);
    EXPECT_EQ(log.find("secret"), std::string::npos);

    sdk->calls.clear();
    MediationUtilBehaviour::OnRuntimeLoad();
    Steps::Pause(true);
    Steps::Pause(false);
    EXPECT_EQ(sdk->calls, "pause resume ");
}

TEST_F(AdDrivers, TheGatedNetworkRefusesOldPhonesAndWrongSizes) {
    for (int level : {25, 26, 30}) {
        Device::Current().apiLevel = level;
        EXPECT_EQ(GatedAdSystemInstaller().ShouldUse(), level >= 26);
    }
    EXPECT_THROW(GatedBannerAd(sdk, 1, Json::Read<GatedBannerAdsConfig>(R"({"_size": 7})")), std::out_of_range);
    EXPECT_TRUE(sdk->calls.ends_with("banner.size=300x50 "));
    sdk->Tell({AdKind::Banner, AdOutcome::Loaded, 1});  // reaches no driver that was never made
}

static Task<> FreezeFor(float seconds) {
    co_await NextFrame();  // so that the loop is replaced from within one of its steps
    const GamePauser pauser = GamePauser::Pause();
    co_await Seconds(seconds);
}

TEST_F(AdDrivers, ThePauserStopsAllButTasks) {
    ZDDraggableObject& ball = Thing("Ball", 30, 9);
    Step(2);
    ball.BeginDrop();
    const Task<> freezing = FreezeFor(1);
    Step(2);
    const float height = ball.WorldPosition().y;
    Step(55);
    EXPECT_EQ(ball.WorldPosition().y, height);
    Step(30);
    EXPECT_TRUE(freezing.IsDone());
    EXPECT_LT(ball.WorldPosition().y, height);
}
