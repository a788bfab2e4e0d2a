#include <filesystem>
#include <unistd.h>
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/device/json/Json.h"
#include "engine/scene/Scenes.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/visibility/SharedGameCanvas.h"
#include "game/core/world/ApplicationEvents.h"
#include "game/core/world/ZDRoom.h"
#include "game/services/ads/banners/BannerServerHandler.h"
#include "game/services/ads/banners/ShowBannerAds.h"
#include "game/services/ads/config/DirectAdsConfig.h"
#include "game/services/ads/config/MediationAdsConfig.h"
#include "game/services/ads/interstitials/ShowInterstitialBehaviour.h"
#include "game/services/ads/networks/AdSdks.h"
#include "game/services/ads/networks/IAdNetwork.h"
#include "game/services/ads/system/AdSystem.h"
#include "game/services/ads/system/LoadAdSystem.h"
#include "game/services/ads/units/IBannerAd.h"
#include "game/services/ads/units/IInterstitialAd.h"
#include "game/services/ads/units/IRewardedAd.h"
#include "game/services/analytics/AnalyticEventPipe.h"
#include "game/services/remote/ABTestingController.h"
#include "game/services/remote/ABTestingHelper.h"
#include "game/services/remote/RemoteConfigHandler.h"
#include "tests/game/Heard.h"
#include "tests/game/Playroom.h"

/// The blueprint `Ads` as every scene carries it, on a device that has an ad of every kind.
class AdPlacements : public Playroom, public Tracked {
public:
    std::string reported;

    void Note(const std::string& name, const AnalyticEventPipe::Parameters& parameters) {
        reported += name;
        for (const auto& parameter : parameters) reported += " " + parameter.stringValue.value();
        reported += ";";
    }

protected:
    Device& device = Device::Current();
    AdSystem& system = AdSystem::Instance();
    const std::string folder = testing::TempDir() + "AdPlacements" + std::to_string(getpid());

    void SetUp() override {
        Playroom::SetUp();
        Files::UseRoot(folder, "game");
        Files::CreateFolder(folder);
        AdSdks::Current() = AdSdks::StandIns();
        system.InitializeAsync({}, {});  // forgets the units of the test before
        system.InitState = AdSystem::InitializeState::None;
        device.ads.mediation = device.ads.direct =
            device.ads.gated = {true, 0.1f, "main", 0.2f, "fills", "fills", "fills"};
        device.remoteConfig = {};
        SceneObject::Create("Popups", root).Add<SharedGameCanvas>();
        Assets::Load<AnalyticEventPipe>("AnalyticsPipe")->OnInvokedCustomEvent.Add(this, &AdPlacements::Note);
    }
    void TearDown() override {
        Playroom::TearDown();
        std::vector<Ref<LoadAdSystem>> loaders;
        Scenes::All(loaders, Where::Loaded, Inactive::Include);
        for (const auto& loader : loaders) DestroyNow(&loader->Owner());
        DestroyNow(ABTestingController::instance);
        Date::TakeFrom(nullptr);
        std::filesystem::remove_all(folder);
    }

    SceneObject& BringAds() {
        SceneObject& ads = Copy(*Assets::Load<SceneObject>("Ads"), root);
        Step(30);
        return ads;
    }
    std::string VisibleBanners() const {
        std::string names;
        for (const auto& banner : system.Get<IBannerAd>())
            if (banner->IsVisible()) names += banner->NetworkName;
        return names;
    }
    template <class T> std::string Preferred() const { return system.TryGetLoaded<T>()->NetworkName; }
    static void Enter(const char* room) { ZDCameraManager::Instance()->GoToRoom(room, 0, 0); }
};

TEST_F(AdPlacements, AnInterstitialComesAtEveryNthCountedTap) {
    struct Case {
        int period, framesApart;
        const char *network, *shownAt;
    };
    const Case cases[] = {{3, 120, "local", "..!..!"}, {0, 120, "local", "......"}, {-1, 120, "local", "!!!!!!"},
                          {3, 60, "local", "....!."},  {3, 66, "local", "..!..!"},  {3, 120, "none", "......"},
                          {3, 120, "local", "!..!.."}};  // the one before left it due
    auto& counter = *BringAds().Below<ShowInterstitialBehaviour>();
    EXPECT_EQ(counter.interstitialRoomCounter, 5);
    for (const Case& test : cases) {
        counter.interstitialRoomCounter = test.period;
        device.network = test.network;
        if (test.shownAt[0] != '!') TypeOf(counter).Field("_currentRoomCounter")->Set(counter, 0);
        Step(120);
        std::string shownAt;
        for (int tap = 0; tap < 6; ++tap) {
            const size_t covers = SharedGameCanvas::Instance->Place().Children().size();
            counter.Item_OnPointerDown(nullptr, {});
            shownAt += SharedGameCanvas::Instance->Place().Children().size() > covers ? "!" : ".";
            Step(shownAt.back() == '!' ? 120 : test.framesApart);
        }
        EXPECT_EQ(shownAt, test.shownAt) << test.period << " every " << test.framesApart << " " << test.network;
        EXPECT_TRUE(game->listenToFocusUnfocus);
    }
    EXPECT_TRUE(counter.IsSpecialRoom("MyGpsRoom") && counter.IsSpecialRoom("MainMenu") &&
                !counter.IsSpecialRoom("Play"));
}

TEST_F(AdPlacements, ABannerThatFailsOrIsForbiddenGivesWay) {
    BringAds();
    EXPECT_EQ(VisibleBanners(), "") << "no room has asked for it yet";
    Enter("Start");
    EXPECT_EQ(VisibleBanners(), "mediation");

    system.SetPriority(system.Get<IBannerAd>().back(), 0);
    EXPECT_EQ(VisibleBanners(), "mediation") << "a better one does not replace it";
    RefCounter::Handle hidden = Assets::Load<ScriptableHandle>("HideBanner")->GetHandle();
    EXPECT_EQ(VisibleBanners(), "");
    device.ads.gated.banner = "failsToShow", device.ads.gated.after = -1;
    hidden.Dispose();
    Step(2);
    EXPECT_EQ(VisibleBanners(), "mediation") << "the best one has failed";

    system.SetPriority(system.Get<IBannerAd>([](auto& ad) { return ad.IsVisible(); }).front(), 9);
    hidden = Assets::Load<ScriptableHandle>("HideBanner")->GetHandle();
    hidden.Dispose();
    EXPECT_EQ(VisibleBanners(), "direct");
    AdSdks::Current().direct->Load(AdKind::Banner, 0);
    Step(10);
    EXPECT_EQ(VisibleBanners(), "direct") << "its network has loaded the next one, which comes hidden";
}

TEST_F(AdPlacements, TheSimpleBannerRetriesAndHidesTheOneItShowed) {
    device.ads.mediation.after = device.ads.direct.after = device.ads.gated.after = 5;
    auto& simple = SceneObject::Create("Simple", root).Add<ShowBannerAds>();
    BringAds();
    Step(10 * 60);
    EXPECT_EQ(VisibleBanners(), "");
    Step(60);
    EXPECT_EQ(VisibleBanners(), "mediation");
    system.SetPriority(system.Get<IBannerAd>().back(), 0);
    DestroyNow(&simple);
    EXPECT_EQ(VisibleBanners(), "");
}

TEST_F(AdPlacements, TheServerChoosesTheBannerSize) {
    auto& server = SceneObject::Create("Server", root).Add<BannerServerHandler>();
    server.projectName = "Playhouse";
    TypeOf(server).Field("_dataProvider")->Set(server, Assets::Load<Asset>("FeatureDataProvider").Get());
    const auto direct = Assets::Load<DirectAdsConfig>("DirectAdsConfiguration");
    direct->SetEnableBanner(false);
    Step(2);
    EXPECT_FALSE(server.IsReady());
    Step(30);
    EXPECT_TRUE(server.IsReady() && direct->EnableBanner());
    EXPECT_EQ(Assets::Load<MediationAdsConfig>("MediationAdsConfiguration")->BannerSize(), BannerSizes::SMART)
        << "the record asks for large and smart";
}

TEST_F(AdPlacements, OnlyAWholeRemoteListChangesThePriorities) {
    struct Case {
        const char *fetch, *rewarded, *preferred, *complaint;
    };
    const char* gatedFirst = R"({"info": [{"network": "gated", "priority": 0, "enabled": false}]})";
    const Case cases[] = {
        {"throttled", gatedFirst, "direct", "throttled until"},
        {"failed", gatedFirst, "direct", "LastFetchStatus: Failure"},
        {"pending", gatedFirst, "direct", "LastFetchStatus: Pending"},
        {"done", R"("")", "direct", ""},
        {"done", R"({"other": 1})", "direct", ""},
        {"done", R"("{\"info\": [{\"network\": \"gated\", \"priority\": 0}, {\"netw")", "direct",
         "rewarded_priorities"},
        {"done", R"({"info": [{"network": "gated", "priority": 0}, {"priority": "high"}]})", "direct",
         "rewarded_priorities"},
        {"done", "[1]", "direct", "rewarded_priorities"},
        {"done", gatedFirst, "gated", ""},
    };
    BringAds();
    for (const Case& test : cases) {
        SCOPED_TRACE(std::string(test.fetch) + " " + test.rewarded);
        device.remoteConfig = {test.fetch, 0, folder + "/values.json"};
        Files::Replace(device.remoteConfig.file,
                       std::string(R"({"rewarded_priorities": )") + test.rewarded +
                           R"(, "interstitial_priorities": {"info": [{"network": "direct", "priority": 0}]}})");
        Complaints complaints;
        RemoteConfigHandler::Instance->FetchDataAsync();
        Step(3);
        EXPECT_EQ(Preferred<IRewardedAd>(), test.preferred);
        EXPECT_EQ(Preferred<IInterstitialAd>(), test.fetch == std::string("done") ? "direct" : "mediation")
            << "a damaged list costs no other";
        EXPECT_EQ(complaints.text.empty(), !*test.complaint);
        EXPECT_NE(complaints.text.find(test.complaint), std::string::npos) << complaints.text;
    }
}

TEST_F(AdPlacements, AStayInARoomIsReportedToTheNearestTenSeconds) {
    static Date now;
    now = Date::Of(2030, 5, 1);
    Date::TakeFrom([] { return now; });
    auto& rooms = ZDGeneralGameManager::Instance()->rooms;
    for (RoomInformations& room : rooms) {
        room.room = &Asleep("Room").Add<ZDRoom>();
        room.room->RoomTag.RoomName = room.RoomName;
    }
    BringAds();
    reported.clear();
    auto stayThenEnter = [&](double seconds, const char* room) {
        now = now + int64_t(seconds * Date::Second);
        Enter(room);
        return std::exchange(reported, "");
    };
    EXPECT_EQ(stayThenEnter(30, "Start"), "");
    EXPECT_EQ(stayThenEnter(14.2, "Play"), "room_session 0_20 start;");
    EXPECT_EQ(stayThenEnter(14, "Start"), "room_session 0_10 play;");
    EXPECT_EQ(stayThenEnter(125, "Play"), "room_session 2_10 start;");
    game->listenToFocusUnfocus = false;
    ApplicationEvents::Instance()->Pause.Invoke();
    EXPECT_EQ(stayThenEnter(3600, "Start"), "") << "time in the background is no stay";
}

TEST_F(AdPlacements, AnInstallationKeepsItsGroupAndReportsItOnce) {
    using State = ABTestingController::ABFeatureState;
    Settings::Delete("UserCategorySent");
    Settings::Set("UserGroup", 0.25f);
    ABTestingHelper::userValue.reset();
    BringAds();
    ABTestingController& groups = *ABTestingController::instance;
    groups.AssignValueToUser();
    EXPECT_EQ(reported, "user_category b;");

    groups.abFeatureManager.abFeatures = {{"Forced", State::GroupB}, {"Free", State::DefaultState}};
    for (auto [value, group] : {std::pair{0.f, "a"}, {0.25f, "b"}, {0.5f, "b"}, {0.75f, "a"}}) {
        ABTestingHelper::userValue = value;
        EXPECT_EQ(groups.GetABGroup("Free", 0), group) << value;
        EXPECT_EQ(groups.GetABGroup("Unlisted", 0), group) << value;
        EXPECT_EQ(groups.GetABGroup("Forced", 0), "b") << value;
    }
    ABTestingHelper::userValue = 0.3f;
    EXPECT_EQ(ABTestingHelper::GetGroup<int>(0, {{1, 10}, {3, 20}}), 20);

    Settings::Delete("UserGroup");
    ABTestingHelper::userValue.reset();
    const float drawn = ABTestingHelper::UserValue();
    ABTestingHelper::userValue.reset();
    EXPECT_EQ(ABTestingHelper::UserValue(), drawn);
}
