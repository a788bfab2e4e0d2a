#include "engine/animation/Animator.h"
#include "engine/core/Allocations.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Window.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Opacity.h"
#include "engine/ui/TexturePicture.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/utilities/RectTransformExtension.h"
#include "game/promotion/banners/CornerBanner.h"
#include "game/promotion/banners/VerticalBanner.h"
#include "game/promotion/banners/VerticalBannerElement.h"
#include "game/promotion/banners/VerticalBannerWebViewElement.h"
#include "game/promotion/carousel/CarouselBanner.h"
#include "game/promotion/carousel/CarouselScreen.h"
#include "game/promotion/client/DirectoryFileClient.h"
#include "game/promotion/client/FileClientCore.h"
#include "game/promotion/events/CrossPromoCoreBehaviour.h"
#include "game/promotion/gates/ParentalGateBase.h"
#include "game/promotion/placements/CrossPromoCarouselHandlerBehaviour.h"
#include "game/promotion/placements/CrossPromoHideHorizonalAndVerticalBanner.h"
#include "game/promotion/screens/PromotionScreen.h"
#include "game/promotion/screens/PromotionScreenGameElement.h"
#include "game/promotion/screens/PromotionScreenHeader.h"
#include "game/promotion/screens/TimeSlicer.h"
#include "game/promotion/widgets/SafeAreaPivot.h"
#include "game/promotion/widgets/UIExtensions.h"
#include "tests/game/promotion/PromotionFixture.h"

/// The shipped content service, as slow and as patchy as a test wants it.
struct SlowService : DirectoryFileClient {
    std::map<std::string, int> frames;  // that the files take whose key contains the text; below 0: not to be had
    std::string ownFolder;              // what lies here replaces the shipped file
    int requests = 0;

    Task<std::string> GetFileAsync(GetFileParameters& parameters, CancelToken) override {
        return Fetch(parameters.Key);
    }
    Task<std::string> Fetch(std::string key) {
        ++requests;
        int delay = 0;
        for (auto& [text, count] : frames)
            if (key.find(text) != key.npos) delay = count;
        if (delay < 0) co_return "";
        for (; delay > 0; --delay) co_await NextFrame();
        co_return Files::FileExists(ownFolder + key) ? ownFolder + key : Files::FindContent("Service/" + key);
    }
    static void Describe(TypeBuilder<SlowService>& type) {
        type.Name("Tests", "Tests.SlowService");
        type.Base<DirectoryFileClient>();
    }
};
template struct Registered<SlowService>;

namespace {
/// The shipped blueprint `Promotion` without rooms: the tests hold the show counters themselves.
class PromotionViews : public PromotionFixture {
protected:
    SlowService& service = static_cast<SlowService&>(Assets::Create(TypeOf<SlowService>()));
    Ref<SceneObject> scene;
    std::map<std::string, RefCounter::Handle> shares;

    PromotionViews() {
        [[maybe_unused]] static const bool isOpen = (Window::Open(320, 180, true), true);
        service.ownFolder = root + "/served/";
    }
    ~PromotionViews() override {
        End();
        FrameLoop::Step(30);
        EXPECT_EQ(Pictures(), Lines());
        Device::Current().language = "English";
        Device::Current().cutouts.clear();
    }

    void Begin(const Lines& shown = {}) {
        End();
        scene = &SceneObject::Create("Scene");
        scene->SetActive(false);
        scene->Add<Canvas>().place = CanvasPlace::Screen;
        SceneObject& promotion = Copy(*Assets::Load<SceneObject>("Promotion"), scene);
        promotion.Get<FileClientCore>()->_developmentClient = &service;
        promotion.Get<CrossPromoCarouselHandlerBehaviour>()->_bannerParent = Cast::RT(scene);
        scene->SetActive(true);
        for (const std::string& counter : shown) Hold(counter);
    }
    void End() {
        DestroyNow(scene);
        shares.clear();
    }
    void Hold(const std::string& counter) { shares[counter] = Assets::Load<ScriptableHandle>(counter)->GetHandle(); }
    void Serve(const std::string& key, const std::string& content) {
        Write(service.ownFolder + "CrossPromo/" + key, content);
    }
    static std::string Group(const std::string& key, const Lines& optionsOn, const Lines& games) {
        std::string options, items;
        for (const std::string& option : optionsOn)
            options += std::string(options.empty() ? "" : ",") + R"({"Value": true, "Key": ")" + option + "\"}";
        for (const std::string& game : games)
            items +=
                (items.empty() ? "" : ",") + (game[0] == '{' ? game : R"({"GameInfoKey": "Games/)" + game + ".json\"}");
        return R"({"GroupKey": ")" + key +
               R"(", "AssetOptions": [{"Key": "web_icon", "Value": "Icons/more-games.png"}], "BooleanOptions": [)" +
               options + R"(], "Items": [)" + items + "]}";
    }
    void Configure(const std::string& groups, const std::string& more = "") {
        Serve("Configuration.json", "{" + more + R"("Groups": [)" + groups + "]}");
    }

    template <class T> static std::vector<Ref<T>> All(Inactive inactive = Inactive::Skip) {
        std::vector<Ref<T>> all;
        Scenes::All(all, Where::Loaded, inactive);
        return all;
    }
    template <class T> static Ref<T> The() { return Scenes::First<T>(Where::Loaded); }
    /// Of the content service, all that are in memory.
    static Lines Pictures() {
        Lines keys;
        for (Reloadable* asset : Reloadable::All())
            if (auto* texture = dynamic_cast<Texture*>(asset);
                texture && texture->IsAlive() && texture->name.ends_with(".png"))
                keys.push_back(texture->name);
        std::ranges::sort(keys);
        return keys;
    }
    static void OpenPage() { The<VerticalBannerWebViewElement>()->_button->OnClick.Raise(); }
    static void OpenCarousel() { The<CarouselBanner>()->_bufferOneButton->OnClick.Raise(); }
};

TEST_F(PromotionViews, ABannerOrdersFiltersAndLimitsItsGames) {
    const std::string notNewHere =
        R"({"GameInfoKey": "Games/rocket-pups.json", "BooleanOptions": [{"Key": "new_game", "Value": false}]})";
    const std::string newHere =
        R"({"GameInfoKey": "Games/bee-garden.json", "BooleanOptions": [{"Key": "new_game", "Value": true}]})";
    Serve("Games/plain.json", R"({"BundleIdentifier": "a.b", "PublicName": "Plain"})");
    Device::Current().packages = {"com.example.owlschool"};
    const struct {
        Lines options, games, shown, problems;
    } cases[] = {{{"order_new"},
                  {"fox-camp", "rocket-pups", "bunny-bakery", newHere},
                  {"Rocket Pups", "Bee Garden", "Bunny Bakery", "Fox Camp"},
                  {}},
                 {{"order_new"}, {"fox-camp", notNewHere}, {"Fox Camp", "Rocket Pups"}, {}},
                 {{},
                  {"fox-camp", "owl-school", "playhouse", "rocket-pups", "bee-garden", "frog-band", "coral-cove"},
                  {"Fox Camp", "Rocket Pups", "Bee Garden", "Frog Band"},
                  {}},
                 {{}, {"plain"}, {}, {"Game Plain have no corner_icon or corner_icon_English"}},
                 {{}, {"fox-camp", "lost"}, {"Fox Camp"}, {"Could not get game info! Games/lost.json"}}};
    for (const auto& each : cases) {
        Configure(Group("CornerBanner", each.options, each.games));
        Begin({"ShowCornerBanner"});
        FrameLoop::Step(20);
        Lines shown;
        for (const ResolvedGameInfo& game : The<CornerBanner>()->ShownGames()) shown.push_back(game.Info->PublicName);
        EXPECT_EQ(shown, each.shown);
        EXPECT_EQ(The<CornerBanner>()->_animator->Owner().IsActive(), !shown.empty());
        EXPECT_EQ(Problems(), each.problems);
    }
}

TEST_F(PromotionViews, TheCornerBannerGoesRoundAndTakesTheShapeOfThePictureForTheLanguage) {
    Serve("Games/wide.json", R"({"BundleIdentifier": "com.example.beegarden", "ABAssetOptions": [
        {"Key": "corner_icon", "Values": [{"Weight": 1, "Value": "Icons/bee-garden.png"}]},
        {"Key": "corner_icon_German", "Values": [{"Weight": 1, "Value": "Strips/bee-garden.png"}]}]})");
    Configure(Group("CornerBanner", {}, {"fox-camp", "wide", "frog-band"}));
    Device::Current().language = "German";
    Begin({"ShowCornerBanner"});
    FrameLoop::Step(90);
    for (const Lines& inMemory : {Lines{"Icons/fox-camp.png", "Strips/bee-garden.png"},
                                  {"Icons/frog-band.png", "Strips/bee-garden.png"},
                                  {"Icons/fox-camp.png", "Icons/frog-band.png"}}) {
        FrameLoop::Step(182);
        EXPECT_EQ(Pictures(), inMemory);
        const bool isWide = inMemory == Lines{"Icons/fox-camp.png", "Strips/bee-garden.png"};
        const Vec2 size = The<CornerBanner>()->_rectToScale->SizeDelta();
        EXPECT_NEAR(size.x, isWide ? 324 : 216, 0.5);  // 691 by 130 but for the limit
        EXPECT_NEAR(size.y, isWide ? 60.8 : 216, 0.5);
    }

    Begin({"ShowCornerBanner"});  // hidden and shown again while it still stretches
    for (const char* picture : {"Icons/fox-camp.png", "Strips/bee-garden.png", "Icons/frog-band.png"}) {
        StepUntil([&] { return Pictures() == Lines{picture}; });
        FrameLoop::Step(4);
        shares.clear();
        Hold("ShowCornerBanner");
    }
    FrameLoop::Step(90);
    EXPECT_NEAR(The<CornerBanner>()->_rectToScale->SizeDelta().x, 216, 0.5);
}

TEST_F(PromotionViews, ABannerPassesOverGamesWithoutAPictureAndIsNeverEmpty) {
    Serve("Games/blank.json", R"({"BundleIdentifier": "a.b", "ABAssetOptions": [
        {"Key": "corner_icon", "Values": [{"Weight": 1, "Value": ""}]}]})");
    Configure(Group("CornerBanner", {}, {"fox-camp", "bee-garden", "blank", "frog-band"}));
    service.frames = {{"Icons/", -1}};
    Begin({"ShowCornerBanner"});
    FrameLoop::Step(400);
    EXPECT_EQ(The<CornerBanner>()->_animator->Owner().Get<Opacity>()->alpha, 0);
    service.frames = {{"Icons/bee", -1}};
    StepUntil([] { return !Pictures().empty(); });
    std::set<std::string> shown;
    for (int seconds = 0; seconds < 12; ++seconds) {
        int visible = 0;
        for (const auto& slot : The<CornerBanner>()->_entries)
            if (slot.Image->texture) shown.insert(slot.Image->texture->name), ++visible;
        EXPECT_GT(visible, 0);
        FrameLoop::Step(60);
    }
    EXPECT_EQ(shown, (std::set<std::string>{"Icons/fox-camp.png", "Icons/frog-band.png"}));
    EXPECT_TRUE(OnlyProblemSays("Game  have no corner_icon"));
}

TEST_F(PromotionViews, AFileThatIsSlowMissingOrDamagedCostsItsGameAlone) {
    const Lines games{"bee-garden", "fox-camp", "frog-band"};
    Configure(Group("CornerBanner", {}, games) + "," + Group("VerticalBanner", {}, games) + "," +
              Group("PromotionScreenHeader", {"show_in_promotion_screen"}, games));
    for (const char* file : {"Games/bee-garden.json", "Icons/bee-garden.png"}) {
        for (int frames : {100'000, -1, 0}) {
            SCOPED_TRACE(file + std::to_string(frames));
            service.frames = {{file, frames}};
            if (frames == 0) Serve(file, "<html>Please log in</html>");
            Begin({"ShowCornerBanner", "ShowVerticalBanner"});
            FrameLoop::Step(400);
            EXPECT_GT(The<CornerBanner>()->_animator->Owner().Get<Opacity>()->alpha, 0);
            EXPECT_EQ(All<VerticalBannerElement>().size(), 2u);
            OpenPage();
            FrameLoop::Step(400);
            ASSERT_TRUE(The<PromotionScreenHeader>());
            EXPECT_FALSE(The<PromotionScreenHeader>()->IsWorking());
            EXPECT_NE(The<PromotionScreenHeader>()->GetActiveGame()->Info->PublicName, "Bee Garden");
            service.frames.clear();
            std::filesystem::remove(service.ownFolder + "CrossPromo/" + file);
        }
    }
    for (const std::string& problem : Problems()) EXPECT_NE(problem.find("bee-garden"), problem.npos) << problem;
}

TEST_F(PromotionViews, APictureWithoutAKeyCostsItsGameAlone) {
    std::string record = Files::ReadText(Files::FindContent("Service/CrossPromo/Games/bee-garden.json"));
    for (size_t value = 0; (value = record.find(".png\"", value)) != record.npos;) {
        const size_t start = record.rfind('"', value) + 1;
        record.erase(start, value + 4 - start);
        value = start;
    }
    Serve("Games/bee-garden.json", record);
    const Lines games{"bee-garden", "fox-camp", "frog-band"};
    std::string tower = Group("VerticalBanner", {}, games);
    tower.erase(tower.find("Icons/more-games.png"), 20);
    Configure(Group("CornerBanner", {}, games) + "," + tower + "," + Group("Carousel", {}, games) + "," +
              Group("PromotionScreenHeader", {"show_in_promotion_screen"}, games) + "," +
              Group("Grid", {"show_in_promotion_screen"}, games));
    Begin({"ShowCornerBanner", "ShowVerticalBanner", "ShowCarousel"});
    FrameLoop::Step(200);
    EXPECT_EQ(The<CornerBanner>()->ShownGames().size(), 2u);
    EXPECT_EQ(The<CarouselBanner>()->ShownGames().size(), 2u);
    EXPECT_EQ(All<VerticalBannerElement>().size(), 2u);
    OpenPage();
    FrameLoop::Step(200);
    EXPECT_EQ(The<PromotionScreenHeader>()->GetActiveGame()->Info->PublicName, "Fox Camp");
    for (const auto& cell : All<PromotionScreenGameElement>()) EXPECT_FALSE(cell->IsWorking());
    const Lines problems = Problems();
    EXPECT_EQ(problems.size(), 5u);
    for (const std::string& problem : problems) EXPECT_NE(problem.find(" have no "), problem.npos) << problem;
}

TEST_F(PromotionViews, BannersComeOnceTheNetworkDoes) {
    for (const char* uncached : {"CrossPromo/", "Games/", ".png"}) {
        Device::Current().network = "none";
        service.frames = {{uncached, -1}};
        Begin({"ShowCornerBanner", "ShowVerticalBanner", "ShowCarousel"});
        FrameLoop::Step(200);
        EXPECT_EQ(Pictures(), Lines()) << uncached;
        for (const std::string& problem : Problems()) EXPECT_EQ(problem, "Internet not reachable!");
        Device::Current().network = "local";
        service.frames.clear();
        StepUntil([] { return The<CarouselBanner>()->_entries[1].Image->texture != nullptr; });
        FrameLoop::Step(140);
        for (const Ref<CornerBanner>& banner : All<CornerBanner>())
            EXPECT_TRUE(banner->_entries[1].Image->texture) << uncached;
        ASSERT_EQ(All<VerticalBannerElement>().size(), 3u) << uncached;
        for (const Ref<VerticalBannerElement>& element : All<VerticalBannerElement>()) EXPECT_TRUE(element->Texture());
        EXPECT_EQ(Problems(), Lines());
    }
}

TEST_F(PromotionViews, ThePictureOverTheTowerComesWithTheNextOpening) {
    Configure(Group("VerticalBanner", {}, {"fox-camp"}));
    service.frames = {{"more-games", -1}};
    Begin({"ShowVerticalBanner"});
    FrameLoop::Step(200);
    EXPECT_FALSE(The<VerticalBannerWebViewElement>()->Texture());
    service.frames.clear();
    shares.clear();
    Hold("ShowVerticalBanner");
    FrameLoop::Step(60);
    EXPECT_EQ(Pictures(), (Lines{"Icons/fox-camp.png", "Icons/more-games.png"}));
    EXPECT_TRUE(The<VerticalBannerWebViewElement>()->Texture());
}

TEST_F(PromotionViews, APageOfTheCarouselStaysEmptyWithoutItsPicture) {
    Configure(Group("Carousel", {}, {"fox-camp", "frog-band"}));
    Begin({"ShowCarousel"});
    FrameLoop::Step(200);
    service.frames = {{"Banners/", -1}};
    OpenCarousel();
    FrameLoop::Step(60);
    ASSERT_TRUE(The<CarouselScreen>());
    EXPECT_TRUE(OnlyProblemSays("Failed to load")) << "the first page is silent";
    The<CarouselScreen>()->Close();
}

TEST_F(PromotionViews, WithoutANetworkTheCachedGamesAreShown) {
    Configure(Group("VerticalBanner", {}, {"bee-garden", "fox-camp", "frog-band"}));
    Device::Current().network = "none";
    service.frames = {{"Games/bee-garden", -1}};  // new since the last time that there was one
    Begin({"ShowVerticalBanner"});
    FrameLoop::Step(60);
    EXPECT_EQ(Pictures(), (Lines{"Icons/fox-camp.png", "Icons/frog-band.png", "Icons/more-games.png"}));
}

TEST_F(PromotionViews, HiddenBannersAskForNothingAndAllocateNothing) {
    Begin();
    FrameLoop::Step(20);
    EXPECT_TRUE(All<BaseBanner>(Inactive::Include).empty());  // not even loaded before they are wanted
    for (const char* counter : {"ShowCornerBanner", "ShowVerticalBanner", "ShowCarousel"}) Hold(counter);
    auto& hider = scene->Add<CrossPromoHideHorizonalAndVerticalBanner>();
    hider.cornerbannerHideBehaviour = Assets::Load<ScriptableHandle>("HideCornerBanner");
    hider.verticalBannerHideBehaviour = Assets::Load<ScriptableHandle>("HideVerticalBanner");
    FrameLoop::Step(60);
    ZDSharing::Instance().onAfterLoad.Raise();
    Hold("HideCarousel");
    FrameLoop::Step(400);  // the last impressions are sent
    EXPECT_EQ(Pictures(), Lines{"Icons/more-games.png"});
    const int requests = service.requests;
    const auto allocations = Allocations();
    FrameLoop::Step(600);
    EXPECT_EQ(Allocations(), allocations);
    EXPECT_EQ(service.requests, requests);

    DestroyNow(&hider);
    FrameLoop::Step(90);
    EXPECT_EQ(Pictures().size(), 5u);
    EXPECT_EQ(All<VerticalBannerElement>(Inactive::Include).size(), 3u);  // the same ones again
    EXPECT_FLOAT_EQ(The<VerticalBanner>()->_parent->OwnRect().height, 32 + 4 * 120 + 3 * 14 + 30);
}

TEST_F(PromotionViews, AVariantReplacesTheBannerAlsoWhileThatIsBeingLoaded) {
    for (int frames : {0, 1, 2, 20}) {
        Configure(Group("CornerBanner", {}, {"fox-camp"}),
                  R"("StringOptions": [{"Key": "corner_variant", "Value": "small"}],)");
        service.frames = {{"Configuration", frames}};
        Begin();
        FrameLoop::Step(1);
        Hold("ShowCornerBanner");
        FrameLoop::Step(40);
        ASSERT_EQ(All<CornerBanner>().size(), 1u);
        EXPECT_EQ(The<CornerBanner>()->Owner().name, "SmallCornerBanner(Clone)");
        EXPECT_EQ(Pictures(), Lines{"Icons/fox-camp.png"});
    }
}

// The fixture sees to it that nothing was logged, as every use of something dead would be.
TEST_F(PromotionViews, WhatIsClosedUnderItsLoadsLeavesNoPicture) {
    Configure(Group("VerticalBanner", {}, {"fox-camp"}) + "," + Group("Carousel", {}, {"fox-camp", "frog-band"}) + "," +
              Group("PromotionScreenHeader", {"show_in_promotion_screen"}, {"seal-circus"}) + "," +
              Group("Grid", {"show_in_promotion_screen"}, {"bee-garden", "owl-school"}));
    service.frames = {{"Games/", 1}, {"Icons/", 2}, {"Banners/", 5}};
    for (int frames = 0; frames < 24; ++frames) {
        SCOPED_TRACE(frames);
        Begin({"ShowVerticalBanner", "ShowCarousel"});
        FrameLoop::Step(frames);
        End();  // under the banners' own loads
        Begin({"ShowVerticalBanner", "ShowCarousel"});
        FrameLoop::Step(40);
        const Lines ofBanners = Pictures();
        ASSERT_EQ(ofBanners.size(), 3u);
        for (bool endsScene : {false, true}) {
            for (int taps = 0; taps < 3; ++taps) OpenPage(), OpenCarousel();
            FrameLoop::Step(frames + !endsScene);
            if (endsScene) {
                End();
            } else {
                ASSERT_EQ(All<PromotionScreen>().size() + All<CarouselScreen>().size(), 2u);
                The<PromotionScreen>()->Close();
                The<CarouselScreen>()->Close();
            }
            FrameLoop::Step(16);
            EXPECT_FALSE(The<PromotionScreen>() || The<CarouselScreen>());
            EXPECT_EQ(Pictures().size(), endsScene ? 0 : ofBanners.size());
        }
    }
}

TEST_F(PromotionViews, ThePageClosesItsGapsAndMarksWhatItCannotShow) {
    Configure(Group("VerticalBanner", {}, {}) + "," +
              Group("PromotionScreenHeader", {"show_in_promotion_screen"}, {"owl-school"}) + "," +
              Group("Unflagged", {}, {"frog-band"}) + "," +
              Group("Grid", {"show_in_promotion_screen", "isLarge"},
                    {"playhouse", "owl-school", "lost", "fox-camp", "bee-garden"}));
    Device::Current().packages = {"com.example.owlschool"};
    service.frames = {{"owl-school.json", 3}};
    Begin({"ShowVerticalBanner"});
    FrameLoop::Step(20);
    OpenPage();
    FrameLoop::Step(1);
    const auto cells = All<PromotionScreenGameElement>();
    ASSERT_EQ(cells.size(), 5u);
    const Vec3 first = cells[0]->Place().Position();
    EXPECT_EQ(cells[4]->Place().Position(), first + Vec3(0, -290, 0));
    const float withHeader = The<PromotionScreen>()->_groupsParent->OwnRect().height;
    FrameLoop::Step(21);
    Device::Current().network = "none";
    service.frames = {{"fox-camp", -1}};
    FrameLoop::Step(30);

    EXPECT_TRUE(All<PromotionScreenHeader>().empty());  // its only game is installed
    EXPECT_NEAR(The<PromotionScreen>()->_groupsParent->OwnRect().height, withHeader - 396 - 26, 0.1);
    EXPECT_FALSE(cells[0]);
    EXPECT_TRUE(cells[1]->_isInstalledSceneObject->IsActive() && !cells[1]->IsWorking());
    EXPECT_TRUE(cells[2]->IsWorking() && !cells[2]->_noInternetSceneObject->IsActive());
    EXPECT_TRUE(cells[3]->IsWorking() && cells[3]->_noInternetSceneObject->IsActive());
    EXPECT_EQ(cells[4]->Place().Position(), first);
    EXPECT_EQ(cells[4]->_titleText->text, "Bee Garden");
    for (const Ref<LayoutGroup>& group : All<LayoutGroup>()) EXPECT_FALSE(group->IsEnabled());
    EXPECT_EQ(Problems(), (Lines{"You have this game com.example.game in promotion screen, please remove it!",
                                 "Could not get game info! Games/lost.json"}));
}

TEST_F(PromotionViews, AGameWhoseIconIsMissingIsOpenedByItsName) {
    Configure(Group("VerticalBanner", {}, {}) + "," + Group("Grid", {"show_in_promotion_screen"}, {"bee-garden"}));
    service.frames = {{"Icons/bee-garden", -1}, {"Games/bee-garden", 20}};
    Begin({"ShowVerticalBanner"});
    FrameLoop::Step(20);
    OpenPage();
    for (const char* name : {"", "Bee Garden"}) {  // nobody knows yet what an empty cell leads to
        FrameLoop::Step(20);
        EXPECT_EQ(The<PromotionScreenGameElement>()->_titleText->text, name);
        The<PromotionScreenGameElement>()->_button->OnClick.Raise();
        FrameLoop::Step(4);
        EXPECT_EQ(bool(The<ParentalGateBase>()), *name != 0);
    }
    The<ParentalGateBase>()->Remove();
}

TEST_F(PromotionViews, OfflineAGameOpensWithoutItsIcon) {
    Configure(Group("VerticalBanner", {}, {}) + "," + Group("Grid", {"show_in_promotion_screen"}, {"bee-garden"}));
    service.frames = {{"Icons/bee-garden", -1}};
    Begin({"ShowVerticalBanner"});
    FrameLoop::Step(20);
    OpenPage();
    Device::Current().network = "none";
    FrameLoop::Step(20);
    EXPECT_TRUE(The<PromotionScreenGameElement>()->_noInternetSceneObject->IsActive());
    The<PromotionScreenGameElement>()->_button->OnClick.Raise();
    FrameLoop::Step(4);
    ASSERT_TRUE(The<ParentalGateBase>());
    The<ParentalGateBase>()->Remove();
}

TEST_F(PromotionViews, TheHeaderNamesTheGameThatATapOpens) {
    Configure(Group("VerticalBanner", {}, {}) + "," +
              Group("PromotionScreenHeader", {"show_in_promotion_screen"}, {"seal-circus", "rocket-pups"}));
    service.frames = {{"Banners/rocket", 150}};
    Begin({"ShowVerticalBanner"});
    FrameLoop::Step(20);
    OpenPage();
    for (const char* game : {"Seal Circus", "Seal Circus", "Rocket Pups"}) {  // in the middle one the next is loading
        FrameLoop::Step(160);
        EXPECT_EQ(The<PromotionScreenHeader>()->_titleText->text, game);
        EXPECT_EQ(The<PromotionScreenHeader>()->GetActiveGame()->Info->PublicName, game);
    }
}

TEST_F(PromotionViews, OnASlowLinkTheHeaderShowsWhateverComesFirst) {
    Configure(Group("VerticalBanner", {}, {}) + "," +
              Group("PromotionScreenHeader", {"show_in_promotion_screen"}, {"seal-circus", "rocket-pups", "fox-camp"}));
    service.frames = {{"Banners/seal", 100'000}, {"Banners/rocket", 400}, {"Banners/fox", 400}};
    Begin({"ShowVerticalBanner"});
    FrameLoop::Step(20);
    OpenPage();
    FrameLoop::Step(560);
    EXPECT_TRUE(The<PromotionScreenHeader>()->IsWorking());
    FrameLoop::Step(60);
    EXPECT_EQ(The<PromotionScreenHeader>()->GetActiveGame()->Info->PublicName, "Rocket Pups");
    EXPECT_EQ(The<PromotionScreenHeader>()->_titleText->text, "Rocket Pups");
}

TEST_F(PromotionViews, ASlicerSpacesItsCallersAndForgetsAfterAPause) {
    TimeSlicer slicer(100);
    auto framesUntil = [](const Task<>& turn) {
        const int64_t start = Clock::Frame();
        Wait(turn);
        return Clock::Frame() - start;
    };
    FrameLoop::Step(2);
    EXPECT_EQ(framesUntil(slicer.WaitPerfect({})), 4);
    FrameLoop::Step(60);
    EXPECT_EQ(framesUntil(slicer.WaitDrifting({})), 0);
    CancelSource source;
    const Task<> givenUp = slicer.WaitDrifting(source.Token());
    source.Cancel();
    EXPECT_EQ(framesUntil(slicer.WaitDrifting({})), 12);
    EXPECT_TRUE(givenUp.IsCancelled());
    slicer.Reset();
    EXPECT_EQ(framesUntil(slicer.WaitDrifting({})), 0);
}

TEST_F(PromotionViews, RectanglesArePlacedByTheEdgesOfTheirParentWhateverTheirAnchors) {
    using namespace RectTransformExtension;
    scene = &SceneObject::Create("Parent");
    scene->Add<UIRectangle>().SetSizeDelta({400, 200});
    UIRectangle& element = SceneObject::Create("Element", scene).Add<UIRectangle>();
    const struct {
        void (*place)(UIRectangle&);
        Rect wanted;  // from the parent's middle
    } cases[] = {{[](UIRectangle& r) {
                      Move(r, {10, 5});
                  },
                  {-210, -105, 40, 20}},
                 {[](UIRectangle& r) {
                      MoveInside(r, {10, 5});
                  },
                  {-190, -95, 40, 20}},
                 {[](UIRectangle& r) {
                      MoveOutside(r, {0, 0});
                  },
                  {-240, -120, 40, 20}},
                 {[](UIRectangle& r) { MoveRightInside(r, 10), MoveTopInside(r, 5); }, {150, 75, 40, 20}},
                 {[](UIRectangle& r) { MoveRightOutside(r, 0), MoveTopOutside(r, 0); }, {200, 100, 40, 20}},
                 {[](UIRectangle& r) {
                      MoveFrom(r, Anchors::TopCenter, {5, -10});
                  },
                  {-15, 80, 40, 20}},
                 {[](UIRectangle& r) { Left(r, 1), Right(r, 2), Top(r, 3), Bottom(r, 4); }, {-199, -96, 397, 193}},
                 {[](UIRectangle& r) {
                      const MinMax quarter(0.5f, 0.5f, 7, 1);
                      SetLeftFrom(r, quarter, 1), SetRightFrom(r, quarter, 2), SetTopFrom(r, quarter, 3),
                          SetBottomFrom(r, quarter, 4);
                  },
                  {1, 4, 201, 99}}};
    for (const MinMax& anchors : {Anchors::BottomLeft, Anchors::TrueCenter, Anchors::TopStretch})
        for (const auto& each : cases) {
            SetAnchors(element, anchors);
            SetSize(element, {40, 20});
            each.place(element);
            const Rect world = GetWorldRect(element);
            EXPECT_EQ((Rect{world.x, -world.y - world.height, world.width, world.height}), each.wanted)
                << &each - cases;
        }
    MoveOutside(element, {10, 0});
    EXPECT_FALSE(UIExtensions::WorldSpaceOverlaps(element, *GetParent(element)));
    MoveOutside(element, {10, 1});
    EXPECT_TRUE(UIExtensions::WorldSpaceOverlaps(element, *GetParent(element)));

    auto& picture = element.Owner().Add<TexturePicture>();
    picture.texture = Texture::Create("wide", 4, 1, PixelFormat::Bytes, false, {});
    EXPECT_EQ(UIExtensions::SizeToParent(picture), Vec2(400, 100));
    element.Place().SetAngles({0, 0, -90});
    EXPECT_EQ(UIExtensions::SizeToParent(picture, 0.5f), Vec2(100, 25));
    UIExtensions::ReleaseTexture(&picture);
}

TEST_F(PromotionViews, AnElementGivesWayOnlyToANotchBesideIt) {
    using enum SafeAreaPivot::PivotDirection;
    Device::Current().ShowOn({320, 180});  // a pixel is six units
    scene = &SceneObject::Create("Canvas");
    scene->Add<Canvas>().place = CanvasPlace::Screen;
    FrameLoop::Step(1);
    auto& pivot = SceneObject::Create("Element", scene).Add<SafeAreaPivot>();
    pivot._distance = 10;
    const struct {
        SafeAreaPivot::PivotDirection side;
        Rect cutout;
        float x;
    } cases[] = {{AnchorLeft, {0, 80, 20, 40}, -780},
                 {AnchorLeft, {0, 130, 20, 40}, -900},
                 {AnchorLeft, {300, 80, 20, 40}, -900},
                 {AnchorRight, {300, 80, 20, 40}, 780},
                 {AnchorRight, {300, 0, 20, 40}, 900}};
    for (const auto& each : cases) {
        Device::Current().cutouts = {each.cutout};
        pivot._pivotDirection = each.side;
        pivot.UpdatePos();
        EXPECT_NEAR(Cast::RT(&pivot)->AnchoredPosition().x, each.x, 0.01) << &each - cases;
    }
}
}
