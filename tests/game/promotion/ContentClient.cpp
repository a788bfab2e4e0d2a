#include <filesystem>
#include <gtest/gtest.h>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/ui/Label.h"
#include "game/promotion/client/ScriptableFileClient.h"
#include "game/promotion/texts/TranslatedText.h"
#include "game/promotion/texts/TranslationSystem.h"
#include "game/promotion/texts/Translator.h"
#include "game/services/remote/FeatureDataProvider.h"

/// What a feature may want to know.
struct BannerState {
    int rooms = 3;
    static void Describe(TypeBuilder<BannerState>& type) {
        type.Name("Tests", "Tests.BannerState");
        type.Field("rooms", &BannerState::rooms);
    }
};
template struct Registered<BannerState>;

namespace {
class ContentClient : public testing::Test, public Tracked {
protected:
    std::string folder = testing::TempDir() + "client", log;
    std::vector<std::string> content = Files::ContentFolders();

    ContentClient() { Log::OnLine.Add(this, &ContentClient::Note); }
    void Note(const LogLine& line) { log += line.text + "\n"; }

    void SetUp() override {
        std::vector<std::string> folders = content;
        folders.insert(folders.begin(), folder);
        Files::UseContentFolders(folders);
        Write("assets/Service", R"({"type": "DirectoryFileClient", "_basePath": "service"})");
        Write(
            "assets/Translator",
            R"({"type": "Translator", "DefaultTranslationFile": "Default.json", "FileClient": "Service", "DevelopmentFileClient": "Service"})");
        Write("assets/FeatureDataProvider",
              R"({"type": "FeatureDataProvider", "developmentFileClient": "Service", "releaseFileClient": "Service"})");
    }
    void TearDown() override {
        Files::UseContentFolders(content);
        Device::Current().network = "local";
        std::filesystem::remove_all(folder);
    }

    void Write(const std::string& path, std::string_view text) {
        std::string file = folder + "/" + path + ".json";
        Files::CreateFolder(file.substr(0, file.rfind('/')));
        Files::Replace(file, text);
    }

    template <class T> static T Wait(const Task<T>& task) {
        for (int i = 0; i < 100 && !task.IsDone(); ++i) FrameLoop::Step(1);
        return task.Result();
    }
};
}

TEST_F(ContentClient, TranslatorLaysALanguageOverTheDefault) {
    Write("service/Translations/Default",
          R"({"Entries": [{"Key": "more", "Translation": "More games"}, {"Key": "new", "Translation": "New"}]})");
    Write("service/Translations/German", R"({"Entries": [{"Key": "new", "Translation": "Neu"}]})");
    auto translator = TranslationSystem::Instance()->Translator;
    EXPECT_TRUE(Wait(translator->PreloadLanguageAsync("German")));
    EXPECT_EQ(Wait(translator->GetTranslationAsync("German", "new", {})), "Neu");
    EXPECT_EQ(Wait(translator->GetTranslationAsync("German", "more", {})), "More games");
    EXPECT_EQ(Wait(translator->GetTranslationAsync("Thai", "new", {})), "New");
    EXPECT_EQ(Wait(translator->GetTranslationAsync("Thai", "old", {})), std::nullopt);
    EXPECT_EQ(log, "");
}

TEST_F(ContentClient, ALabelShowsItsLatestKeyOnceThereAreTexts) {
    SceneObject& object = SceneObject::Create("Title");
    auto& text = object.Add<TranslatedText>();
    text._text = &object.Add<Label>();
    text._key = "more";
    Device::Current().language = "Danish";
    FrameLoop::Step(10);
    EXPECT_EQ(text._text->text, "MISSING_KEY:'more'");
    EXPECT_EQ(log, "Could not fetch translations for Danish because there is no connection!\n");

    for (std::string language : {"Danish", "Dutch"})
        Write("service/Translations/" + language,
              R"({"Entries": [{"Key": "more", "Translation": ")" + language + "\"}]}");
    text.UpdateKey("more");
    FrameLoop::Step(10);
    EXPECT_EQ(text._text->text, "Danish");

    Device::Current().language = "Dutch";  // takes a few frames, and is overtaken by a language that is loaded
    text.UpdateKey("more");
    Device::Current().language = "Danish";
    text.UpdateKey("more");
    FrameLoop::Step(10);
    EXPECT_EQ(text._text->text, "Danish");
    Device::Current().language = "English";
    DestroyNow(&object);
}

TEST_F(ContentClient, FeatureDocumentOfThisAppOrOfAll) {
    Write("service/FeatureManager/P/Google/" + Device::Current().app + "/dev_Banner", R"({"rooms": 7})");
    Write("service/FeatureManager/P/Google/General/dev_Banner", R"({"rooms": 9})");
    Write("service/FeatureManager/P/Google/General/dev_Broken", R"({"rooms": )");
    auto provider = FeatureDataProvider::Instance();
    EXPECT_EQ(Wait(provider->GetFeatureDataIndividual<BannerState>("FeatureManager", "P", "Banner", {}))->rooms, 7);
    EXPECT_EQ(Wait(provider->GetFeatureDataGeneral<BannerState>("FeatureManager", "P", "Banner", {}))->rooms, 9);

    Device::Current().network = "none";  // it comes another day
    EXPECT_FALSE(Wait(provider->GetFeatureDataGeneral<BannerState>("FeatureManager", "P", "Missing", {})));
    EXPECT_EQ(log, "");

    EXPECT_FALSE(Wait(provider->GetFeatureDataGeneral<BannerState>("FeatureManager", "P", "Broken", {})));
    EXPECT_NE(log, "");
    log.clear();
    CancelSource source;
    source.Cancel();
    EXPECT_FALSE(Wait(provider->GetFeatureDataGeneral<BannerState>("FeatureManager", "P", "Banner", source.Token())));
    EXPECT_NE(log, "");
}

TEST_F(ContentClient, EachFeatureDocumentIsThereForDevelopmentAndRelease) {
    int count = 0;
    const std::string values = Files::FindContent("Remote/values.json");
    for (const std::string& path : Files::ListFiles(values.substr(0, values.rfind('/')), true)) {
        const size_t name = path.rfind('/') + 1;
        if (!path.substr(name).starts_with("dev_")) continue;
        ++count;
        EXPECT_TRUE(Files::FileExists(path.substr(0, name) + "release_" + path.substr(name + 4))) << path;
    }
    EXPECT_GE(count, 4);
}
