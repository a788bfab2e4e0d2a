#include "engine/core/TypeBuilder.h"
#include "engine/device/json/Json.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Stages.h"
#include "engine/scene/frame/Steps.h"
#include "engine/scene/tasks/TaskSource.h"
#include "engine/ui/Picture.h"
#include "game/promotion/blueprints/BlueprintProvider.h"
#include "game/promotion/client/DirectoryFileClient.h"
#include "game/promotion/client/FileClientCore.h"
#include "game/promotion/client/FileClientExtensions.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"
#include "game/promotion/data/GameInfoExtensions.h"
#include "game/promotion/data/GameInfoReferenceExtensions.h"
#include "game/promotion/events/CrossPromoCoreBehaviour.h"
#include "game/promotion/events/CrossPromoUtils.h"
#include "game/promotion/events/ScriptableCrossPromoEvents.h"
#include "game/promotion/gates/ParentalGate.h"
#include "game/promotion/gates/ParentalViewSystem.h"
#include "game/promotion/installs/AndroidFileInterfaceInstallTracker.h"
#include "game/promotion/installs/IOSAppGroupInstallTracker.h"
#include "game/promotion/texts/TranslationData.h"
#include "tests/game/promotion/PromotionFixture.h"

using namespace DynamicPropertiesExtensions;
using namespace FileClientExtensions;

/// Keeps what would go to analytics.
struct NotingEvents : ScriptableCrossPromoEvents {
    std::vector<std::string> sent;
    bool isReady = true;

    Task<bool> WaitAnalyticsReady() override { co_return isReady; }
    void SendClickEvent(const GameInfo& game, const std::string& sender, const Customizer&) override {
        sent.push_back("click " + game.BundleIdentifier + " " + sender);
    }
    void SendImpression(const BundledImpressionData& data) override {
        sent.push_back(data.Sender + " " + data.GetTargetString());
    }
    void SendInstallEvent(const InstallTrackEntry& entry) override {
        sent.push_back("install " + entry.SenderApplication + " " + entry.Sender);
    }
    static void Describe(TypeBuilder<NotingEvents>& type) {
        type.Name("Tests", "Tests.NotingEvents");
        type.Base<ScriptableCrossPromoEvents>();
    }
};
template struct Registered<NotingEvents>;

namespace {
class PromotionCore : public PromotionFixture {
protected:
    const std::string served = root + "/served/CrossPromo/";
    DirectoryFileClient& folder = static_cast<DirectoryFileClient&>(Assets::Create(TypeOf<DirectoryFileClient>()));
    Ref<SceneObject> object;
    Ref<CrossPromoCoreBehaviour> core;
    Ref<NotingEvents> events;
    Ref<IFileClient> client;
    std::vector<GamesGroup::Pointer> delivered;

    PromotionCore() {
        Stages::Use("promotion");
        folder._basePath = root + "/served";
        Write(served + "BundleIdentifierShortner.json",
              R"({"_entries": [{"ShortIdentifier": "a1", "BundleIdentifier": "com.a.one"}]})");
        Write(served + "one.json",
              R"({"BundleIdentifier": "com.a.one", "StringOptions": [{"Key": "{SHOP}", "Value": "7"}]})");
        Write(served + "com.example.game.json", R"({"PublicName": "Test",
            "StringOptions": [{"Key": "click_url", "Value": "https://a.test/{SHOP}/{TARGET_IDENTIFIER_URL_SAFE}?{SENDER}"}],
            "Groups": [{"GroupKey": "corner", "Items": [{"GameInfoKey": "one.json"}]}]})");
    }
    ~PromotionCore() override { DestroyNow(object); }

    void Begin() {
        DestroyNow(object);
        object = &SceneObject::Create("Promotion");
        auto& files = object->Add<FileClientCore>();
        files._developmentClient = &folder;
        client = files.FileClient();
        core = &object->Add<CrossPromoCoreBehaviour>();
        core->AndroidConfigurationKey = "{0}.json";
        events = &object->Add<NotingEvents>();
        events->_coreBehaviour = core;
        events->_fileClientCore = core->_fileClientCore = &files;
        Subscribe();
        FrameLoop::Step(10);
    }
    void Subscribe() { core->SubscribeGroupChange(this, &PromotionCore::Deliver, "corner"); }
    void Deliver(GamesGroup::Pointer group) { delivered.push_back(group); }

    void Click(const std::string& game, const std::string& link = "") {
        auto reference = std::make_shared<GameInfoReference>();
        if (!link.empty())
            Json::ReadOver(R"({"StringOptions": [{"Key": "click_url", "Value": ")" + link + "\"}]}", *reference);
        auto info = std::make_shared<GameInfo>(Json::Read<GameInfo>(Files::ReadText(served + "one.json")));
        info->BundleIdentifier = game;
        infos.clear();
        events->ListenGameClick(delivered.back(), {reference, info}, Customizer("side", Customizer("element")));
        FrameLoop::Step(2);
    }

    BlueprintProvider& Provider(const std::string& bundle) {
        auto& provider = static_cast<BlueprintProvider&>(Assets::Create(TypeOf<BlueprintProvider>()));
        provider._fallbackSetup = {"Gate.bundle", "TinyGate", "YearGate"};
        Write(served + "Gate.bundle", bundle);
        return provider;
    }
    static std::string SoundBundle() { return Files::ReadText(Files::FindContent("Service/CrossPromo/Gate.bundle")); }
    static std::string BundleOf(const std::string& blueprint) {
        return R"({"blueprints": [{"name": "TinyGate", "length": )" + std::to_string(blueprint.size()) + "}]}\n" +
               blueprint;
    }
};
}

TEST_F(PromotionCore, OptionsAreFoundByKindAndChosenByWeight) {
    auto game = Json::Read<GameInfo>(R"({"BooleanOptions": [{"Key": "x", "Value": true}], "Unknown": 1,
        "StringOptions": [{"Key": "x", "Value": "first"}, {"Key": "x", "Value": "second"}],
        "ABAssetOptions": [{"Key": "game_icon", "Values": []},
                           {"Key": "ab", "Offset": 0.75, "Values": [{"Weight": 1}, {"Weight": 1}, {"Weight": 2}]}]})");
    EXPECT_EQ(TryGetProperty(game, "x"), &game.StringOptions[0]);
    EXPECT_TRUE(IsOn(game, "x"));
    EXPECT_FALSE(GameInfoExtensions::TryGetIcon(game));
    for (auto [percent, wanted] : {std::pair{0.5, 0}, {0.51, 1}, {0.75, 1}, {0.76, 2}, {0.25, 2}, {0.26, 0}}) {
        int index = -1;
        TryGetProperty<ABTextureAssetDynamicProperty>(game, "ab")->GetEntry(percent, index);
        EXPECT_EQ(index, wanted) << percent;
    }
    std::vector<char> games{'a', 'b', 'C', 'd', 'E'};
    auto isNew = [](char letter) { return letter < 'a'; };
    CheckOrder(game, games, "absent", isNew);
    EXPECT_EQ(games[0], 'a');
    CheckOrder(game, games, "x", isNew);
    EXPECT_EQ(games, (std::vector{'C', 'E', 'a', 'd', 'b'}));
}

TEST_F(PromotionCore, EachGroupIsDeliveredOnceAlsoToLatecomers) {
    Begin();
    ASSERT_EQ(delivered.size(), 1u);
    core->UpdateGroups(core->Configuration);
    EXPECT_EQ(delivered.size(), 1u);
    Subscribe();
    EXPECT_EQ(delivered.size(), 2u);

    std::vector<GameInfoReference> references(3, delivered[0]->Items.at(0));
    EXPECT_EQ(Wait(GameInfoReferenceExtensions::LoadInfosAsync(references, client, {})).at(2).Info->BundleIdentifier,
              "com.a.one");
    references[1].GameInfoKey = "two.json", references[2].GameInfoKey = "three.json";
    EXPECT_EQ(Wait(GameInfoReferenceExtensions::LoadInfosAsync(references, client, {})).size(), 1u);
    EXPECT_EQ(Problems(), (Lines{"Could not get game info! two.json", "Could not get game info! three.json"}));
    Device::Current().network = "none";  // what is not cached is no problem to report
    EXPECT_EQ(Wait(GameInfoReferenceExtensions::LoadInfosAsync(references, client, {})).size(), 1u);
    references.erase(references.begin());
    EXPECT_THROW(Wait(GameInfoReferenceExtensions::LoadInfosAsync(references, client, {})),
                 InternetNotReachableException);
}

TEST_F(PromotionCore, AConfigurationIsCutToWhatAPageHasRoomFor) {
    std::string games = R"({"GameInfoKey": "one.json"})", groups;
    for (int i = 0; i < 1000; ++i) games += R"(,{"GameInfoKey": "one.json"})";
    for (const char* key : {"corner", "side"})
        groups += std::string(R"({"GroupKey": ")") + key + R"(", "Items": [)" + games + "]},";
    for (int i = 0; i < 1000; ++i) groups += "{},";
    groups.back() = ']';
    Write(served + "com.example.game.json", R"({"Groups": [)" + groups + "}");
    Begin();
    ASSERT_EQ(delivered.size(), 1u);
    EXPECT_EQ(delivered[0]->Items.size(), 100u);
    EXPECT_EQ(core->Configuration->Groups.size(), 20u);
}

TEST_F(PromotionCore, ATapOpensTheAppOrItsLinkAndNothingElse) {
    Begin();
    Click("com.a.one");
    EXPECT_EQ(infos.back(), "Opened https://a.test/7/comaone?side.element");
    EXPECT_EQ(events->sent, Lines{"click com.a.one side.element"});
    Click("com.a.one", "store://{TARGET_IDENTIFIER}?from=x");
    EXPECT_EQ(infos.back(), "Opened the store page of com.a.one");
    Click("com.a.one", "file:///etc/passwd");
    EXPECT_TRUE(OnlyProblemSays("This is no web page"));

    Click("../../escape");
    EXPECT_TRUE(OnlyProblemSays("This is no package identifier"));
    EXPECT_TRUE(infos.back().starts_with("Opened https"));
    for (const std::string& file : Files::ListFiles(root, true)) EXPECT_EQ(file.find("escape"), file.npos);

    Device::Current().packages = {"com.a.one"};
    Click("com.a.one");
    EXPECT_EQ(infos, Lines{"Launched com.a.one"});
    EXPECT_EQ(events->sent.size(), 4u);
}

TEST_F(PromotionCore, ASilentFileServiceDelaysATapByASecond) {
    Device::Current().packages = {Device::Current().app};
    Device::Current().hub = DeviceHub{"Hub", "silent"};
    Begin();
    Click("com.a.one");
    FrameLoop::Step(60);
    EXPECT_EQ(events->sent.size(), 1u);
}

TEST_F(PromotionCore, ImpressionsGoInBatchesOfOneSender) {
    Begin();
    GameInfo game;
    game.BundleIdentifier = "com.a.one";
    Customizer corner("corner"), side("side");
    corner.Customizations = {{"banner", "", 5, false}, {"icon", "", 1, true}};
    for (int i = 0; i < 21; ++i) events->Impression(game, corner);
    events->Impression(game, side);
    FrameLoop::Step(355);
    EXPECT_EQ(events->sent, Lines());
    FrameLoop::Step(10);
    ASSERT_EQ(events->sent.size(), 3u);
    EXPECT_EQ(events->sent[0].size(), std::string("corner ").size() + 99);
    EXPECT_EQ(Lines(events->sent.begin() + 1, events->sent.end()), (Lines{"corner a1:1", "side a1:-1"}));

    for (bool isReady : {false, true}) {  // a pause sends at once; what analytics would not take is dropped
        events->isReady = isReady;
        events->Impression(game, side);
        Steps::Pause(true);
        Steps::Pause(false);
    }
    EXPECT_EQ(events->sent.size(), 4u);
    EXPECT_EQ(events->sent.back(), "side a1:-1");
}

TEST_F(PromotionCore, TheInstalledAppLearnsOfTheTapOnce) {
    Begin();
    Click("com.a.one");
    Write(served + "com.a.one.json", "{}");
    Device& device = Device::Current();
    device.packages = {std::exchange(device.app, "com.a.one")};
    device.hub = DeviceHub{Files::Persistent()};
    Begin();
    EXPECT_EQ(events->sent, Lines{"install com.example.game side.element"});
    Begin();
    EXPECT_EQ(events->sent, Lines());
}

TEST_F(PromotionCore, ANoteCountsForAnHour) {
    Device& device = Device::Current();
    EXPECT_THROW(IOSAppGroupInstallTracker(), std::logic_error);
    device.packages = {"com.a.other"};
    device.hub = DeviceHub{Files::Persistent()};
    AndroidFileInterfaceInstallTracker android;
    device.platform = "iOS";
    IOSAppGroupInstallTracker ios;
    for (IInstallTracker* tracker : std::initializer_list<IInstallTracker*>{&android, &ios})
        for (int minutes : {59, 61}) {
            InstallTrackEntry entry = CrossPromoUtils::CreateTrackEntry(device.app, Customizer("corner"));
            entry._generateTime = (Date::Now() + -minutes * Date::Minute).ToBinary();
            Wait(tracker->AddInstallTrackEntry(entry));
            EXPECT_EQ(Wait(tracker->TryGetInstallTrackEntry()).has_value(), minutes < 60);
            EXPECT_FALSE(Wait(tracker->TryGetInstallTrackEntry()));
        }
    device.hub->behaviour = "silent";
    EXPECT_FALSE(Wait(android.TryGetInstallTrackEntry()));  // gives up after 15 s
}

TEST_F(PromotionCore, AGateFromABundleTakesItsPicturesAlong) {
    Begin();
    BlueprintProvider& provider = Provider(SoundBundle());
    EXPECT_TRUE(Wait(client->ProcessFile("Gate.bundle", BlueprintProvider::Decompress, {})));
    EXPECT_NE(Files::ReadText(served + "Gate.bundle"), SoundBundle());

    auto system = std::make_shared<ParentalViewSystem>(&provider, client);
    Task<bool> show = system->Show();
    EXPECT_FALSE(Wait(system->Show()));
    auto open =
        std::make_shared<GamesGroup>(Json::Read<GamesGroup>(R"({"BooleanOptions": [{"Key": "parental_gate"}]})"));
    EXPECT_TRUE(Wait(system->ShowParentalByGroup(open)));
    FrameLoop::Step(5);
    EXPECT_EQ(infos.back(), "Loaded from bundle True");
    Ref<ParentalGate> gate = Scenes::First<ParentalGate>(Where::Loaded);
    Ref<Sprite> own = gate->Owner().Below<Picture>()->sprite;
    EXPECT_TRUE(own);

    DestroyNow(object);  // the scene ends under the gate
    system.reset();
    gate->ClickedNumber(0);  // no sum is 1
    EXPECT_FALSE(Wait(show));
    EXPECT_FALSE(gate);
    EXPECT_FALSE(own);
}

TEST_F(PromotionCore, ALoadThatWasUnloadedLeavesTheNextOneAlone) {
    Begin();
    BlueprintProvider& provider = Provider(SoundBundle());
    Task<Ref<SceneObject>> old = provider.LoadBlueprintAsync(client, {});
    provider.Unload();
    Task<Ref<SceneObject>> current = provider.LoadBlueprintAsync(client, {}),
                           shared = provider.LoadBlueprintAsync(client, {});
    FrameLoop::Step(5);
    EXPECT_FALSE(old.Result());
    EXPECT_TRUE(current.Result() && current.Result() == shared.Result());

    provider.Unload();
    CancelSource source;
    old = provider.LoadBlueprintAsync(client, source.Token());
    source.Cancel();
    FrameLoop::Step(5);
    EXPECT_TRUE(old.IsCancelled());
    EXPECT_TRUE(Wait(provider.LoadBlueprintAsync(client, {})));
}

TEST_F(PromotionCore, ABadBundleCostsOneLineAndTheGameUsesItsOwnBlueprint) {
    Begin();
    auto with = [](const std::string& component) {
        return BundleOf(R"({"name": "G", "components": [)" + component + "]}");
    };
    std::string badPicture = SoundBundle();
    badPicture[badPicture.find("IDAT") + 9] ^= 1;
    const std::pair<std::string, const char*> bundles[] = {
        {SoundBundle().substr(0, 900), "it ends before"},
        {badPicture, "Could not load TinyGate"},
        {"{}\n", "Could not find object TinyGate in bundle!"},
        {R"({"sprites": [{"width": 4096, "height": 4096}, {"width": 9, "height": 9}]})"
         "\n",
         "too large"},
        {BundleOf(R"({"blueprint": "Menus"})"), "blueprint is not allowed"},
        {with(R"({"type": "OpenPrivacyPolicy"})"), "OpenPrivacyPolicy is not allowed"},
        {with(R"({"type": "Button", "OnClick": []})"), "OnClick is not allowed"},
        {with(R"({"type": "AudioSource", "clip": "../sounds/pop"})"), "pop is not allowed"},
        {with(R"({"type": "Canvas", "camera": "GameManager"})"), "GameManager is not allowed"},
        {with(R"({"type": "Label", "fontSize": "big"})"), "is no number"}};
    for (auto& [bundle, words] : bundles) {
        BlueprintProvider& provider = Provider(bundle);
        EXPECT_EQ(Wait(provider.LoadBlueprintAsync(client, {}))->name, "YearGate");
        EXPECT_TRUE(OnlyProblemSays(words));
    }
}

TEST_F(PromotionCore, AllThatTheShippedFolderNamesIsThere) {
    folder._basePath = "Service";
    FileClientWrapper shipped(&folder, "CrossPromo/");
    auto isThere = [&](const std::string& key) {
        return !Wait(FetchAsync(&shipped, GetFileParameters(key), {})).empty();
    };
    auto shortNames =
        Wait(LoadObjectFromJsonAsync<BundleIdentifierShortner>(&shipped, "BundleIdentifierShortner.json", {})).value();
    auto configuration =
        Wait(LoadObjectFromJsonAsync<CrossPromoConfiguration>(&shipped, "Configuration.json", {})).value();
    std::set<std::string> textKeys, packages;
    for (const GamesGroup& group : configuration.Groups) {
        if (auto* title = TryGetProperty<StringDynamicProperty>(group, "translationKey")) textKeys.insert(title->Value);
        for (auto& picture : group.AssetOptions) EXPECT_TRUE(isThere(picture.Value));
        for (const ResolvedGameInfo& game :
             Wait(GameInfoReferenceExtensions::LoadInfosAsync(group.Items, &shipped, {}))) {
            std::string shortName;
            EXPECT_TRUE(shortNames.TryGetShortIdentifier(game.Info->BundleIdentifier, shortName));
            packages.insert(game.Info->BundleIdentifier);
            textKeys.insert(TryGetProperty<StringDynamicProperty>(*game.Info, "self_description")->Value);
            for (auto& option : game.Info->ABAssetOptions)
                for (auto& picture : option.Values) EXPECT_TRUE(isThere(picture.Value)) << picture.Value;
        }
    }
    EXPECT_EQ(packages.size(), shortNames._entries.size());
    for (std::string language : {"Default", "German", "Arabic", "Japanese"}) {
        auto texts = Wait(LoadObjectFromJsonAsync<CrossPromo::TranslationData>(
                              &folder, "Translations/" + language + ".json", {}))
                         .value();
        for (std::string text; const std::string& key : textKeys)
            EXPECT_TRUE(texts.TryGetTranslation(key, text)) << language << " " << key;
    }
}
