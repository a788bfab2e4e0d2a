#include <algorithm>
#include <filesystem>
#include <gtest/gtest.h>
#include "engine/animation/StateMachine.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/render/text/TextMesh.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/frame/FrameLoop.h"
#include "game/runtime/texts/TranslationManager.h"
#include "game/runtime/texts/UserInterfaceTranslatorStateMachine.h"
#include "game/runtime/texts/UserInterfaceTranslatorTextMesh.h"

namespace {
class Translation : public testing::Test, public Tracked {
protected:
    std::string folder = testing::TempDir() + "translation", log;
    std::vector<std::string> content = Files::ContentFolders();

    Translation() { Log::OnLine.Add(this, &Translation::Note); }
    void Note(const LogLine& line) { log += line.text + "\n"; }

    void SetUp() override {
        Files::UseRoot(folder + "/root", "game");
        Files::CreateFolder(folder + "/Languages");
        Files::UseContentFolders({folder});
        Write(
            "English",
            R"({"entrys": [{"key": "a", "data": "first"}, {"key": "a", "data": "second"}, {"key": "b", "data": "only English"}, {"key": "c", "data": "some"}]})");
        Write("German", R"({"entrys": [{"key": "a", "data": "eins"}, {"key": "c", "data": ""}]})");
        Write("French", R"({"entrys": [{"key": "a", "data": "un"}]})");
    }
    void TearDown() override {
        Files::UseContentFolders(content);
        Device::Current().language = "English";
        std::filesystem::remove_all(folder);
        TranslationManager::Initializer();
    }

    void Write(const std::string& language, std::string_view text) {
        Files::Replace(folder + "/Languages/" + language + ".json", text);
    }

    static void StartIn(const std::string& language) {
        Device::Current().language = language;
        TranslationManager::Initializer();
    }
    static std::string Text(std::string_view key) {
        std::string text;
        return TranslationManager::GetDataFromKey(key, text) ? text : "nothing";
    }
};
}

TEST_F(Translation, FallsBackKeyByKey) {
    StartIn("German");
    EXPECT_EQ(Text("a"), "eins");
    EXPECT_EQ(Text("b"), "only English");
    EXPECT_EQ(Text("c"), "");
    EXPECT_EQ(Text("d"), "nothing");
    EXPECT_FALSE(TranslationManager::IsUsingFallback());

    StartIn("English");
    EXPECT_EQ(Text("a"), "first");
    EXPECT_FALSE(TranslationManager::IsUsingFallback());
}

TEST_F(Translation, SettingBeatsTheDevice) {
    Settings::Set("language", "French");
    StartIn("German");
    EXPECT_EQ(Text("a"), "un");
    Settings::Set("language", "../secret");
    EXPECT_ANY_THROW(StartIn("German"));
    EXPECT_EQ(Text("a"), "first");
    Settings::Delete("language");
}

TEST_F(Translation, MissingAndBrokenTablesCostOneLine) {
    StartIn("Thai");
    EXPECT_EQ(log, "There are no texts in Thai\n");
    EXPECT_TRUE(TranslationManager::IsUsingFallback());
    EXPECT_EQ(Text("a"), "first");

    log.clear();
    Write("German", R"({"entrys": [)");
    StartIn("German");
    EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
    EXPECT_EQ(Text("a"), "first");

    log.clear();
    Files::DeleteFile(folder + "/Languages/English.json");
    StartIn("English");
    EXPECT_EQ(log, "There are no texts in English\n");
    EXPECT_EQ(Text("a"), "nothing");
}

TEST_F(Translation, ReachesTheTextInTheRoom) {
    StartIn("German");
    for (auto [key, shown] : {std::pair("a", "eins"), {"d", "as drawn"}}) {
        SceneObject& sign = SceneObject::Create("Sign");
        sign.SetActive(false);
        sign.Add<TextMesh>().text = "as drawn";
        sign.Add<UserInterfaceTranslatorTextMesh>().key = key;
        sign.SetActive(true);
        FrameLoop::Step(1);
        EXPECT_EQ(sign.Get<TextMesh>()->text, shown);
        DestroyNow(&sign);
    }
}

TEST_F(Translation, ReachesAStateMachine) {
    StartIn("German");
    SceneObject& sign = SceneObject::Create("Sign");
    sign.SetActive(false);
    StateMachine& machine = sign.Add<StateMachine>();
    machine.variables.texts = {{"word", "as drawn"}};
    auto& translator = sign.Add<UserInterfaceTranslatorStateMachine>();
    translator.key = "a";
    translator.variableName = "word";
    sign.SetActive(true);
    FrameLoop::Step(1);
    EXPECT_EQ(machine.Get<std::string>("word"), "eins");
    DestroyNow(&sign);
}
