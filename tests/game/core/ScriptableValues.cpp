#include <cmath>
#include <filesystem>
#include <gtest/gtest.h>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/tasks/Workers.h"
#include "game/core/values/ScriptableValue.h"
#include "game/core/values/ScriptableValueSaver.h"

namespace {
class ScriptableValues : public testing::Test, public Tracked {
public:
    void NoteBase(ScriptableValueBase*) { ++raisedBase; }
    template <class T> void NoteValue(IObservableValue<T>*) { ++raised; }

protected:
    std::string folder = testing::TempDir() + "values", log;
    int raised = 0, raisedBase = 0;

    ScriptableValues() { Log::OnLine.Add(this, &ScriptableValues::Note); }
    void Note(const LogLine& line) { log += line.text + "\n"; }

    void SetUp() override { Files::UseRoot(folder, "game"); }
    void TearDown() override { std::filesystem::remove_all(folder); }

    template <class V> static V& Make(std::string_view fields = "{}") {
        auto& value = static_cast<V&>(Assets::Create(TypeOf<V>()));
        Json::ReadOver(fields, value);
        Assets::Finish(value);
        return value;
    }

    ScriptableIntValue& day = Make<ScriptableIntValue>(R"({"_value": 1})");
    ScriptableFloatValue& progress = Make<ScriptableFloatValue>();
    ScriptableStringValue& text = Make<ScriptableStringValue>();
    ScriptableBoolValue& seen = Make<ScriptableBoolValue>();

    SceneObject& StartSaver(float delay = 0, bool asyncLoad = false) {
        SceneObject& object = SceneObject::Create("Saver");
        object.SetActive(false);
        auto& saver = object.Add<ScriptableValueSaver>();
        auto field = [&](const char* name) -> const FieldInfo& { return *TypeOf<ScriptableValueSaver>().Field(name); };
        field("_saveKey").Write(&saver, [](void* at) { *static_cast<std::string*>(at) = "Progress"; });
        field("_delayedSave").Write(&saver, [&](void* at) { *static_cast<float*>(at) = delay; });
        field("_asyncLoad").Write(&saver, [&](void* at) { *static_cast<bool*>(at) = asyncLoad; });
        field("_entries").Write(&saver, [&](void* at) {
            *static_cast<std::vector<ScriptableValueSaver::Entry>*>(at) = {
                {"day", &day}, {"progress", &progress}, {"name", &text}, {"seen", &seen}};
        });
        object.SetActive(true);
        FrameLoop::Step(1);
        return object;
    }

    std::string Path() const { return Files::Persistent() + "/ScriptableValues/Progress.json"; }
    std::string Saved() const { return Files::FileExists(Path()) ? Files::ReadText(Path()) : ""; }
    void Store(std::string_view content) const {
        Files::CreateFolder(Files::Persistent() + "/ScriptableValues");
        Files::Replace(Path(), content);
    }
    static void Settle() {
        for (int i = 0; i < 3; ++i) Workers::Finish(), FrameLoop::Step(1);
    }
};
}

TEST_F(ScriptableValues, OnlyRealChangesAreTold) {
    progress.ValueChanged.Add(this, &ScriptableValues::NoteValue<float>);
    progress.BaseValueChanged.Add(this, &ScriptableValues::NoteBase);
    struct {
        float value;
        int raised;
    } cases[] = {{0.5f, 1}, {0.5f, 1}, {NAN, 2}, {NAN, 2}, {0.f, 3}, {-0.f, 3}};
    for (auto [value, expected] : cases) {
        progress.SetValue(value);
        EXPECT_EQ(raised, expected) << value;
        EXPECT_EQ(raisedBase, expected) << value;
    }
    progress.ForceNotifyValueChanged();
    EXPECT_EQ(raised, 4);
    EXPECT_EQ(raisedBase, 3);
}

TEST_F(ScriptableValues, StartAsTheirAssetSays) {
    EXPECT_EQ(Make<ScriptableIntValue>(R"({"_value": 3, "_defaultValue": 7})").Value(), 3);
    EXPECT_EQ(Make<ScriptableIntValue>(R"({"_value": 3, "_defaultValue": 7, "_setToDefaultOnEnable": true})").Value(),
              7);
}

TEST_F(ScriptableValues, AreEqualWhenTheyHoldTheSame) {
    auto& other = Make<ScriptableIntValue>(R"({"_value": 1})");
    EXPECT_TRUE(day == other);
    other.SetValue(2);
    EXPECT_TRUE(day != other);
    progress.SetValue(NAN);
    EXPECT_TRUE(progress == progress);
}

TEST_F(ScriptableValues, TakeWhatCanBeConverted) {
    EXPECT_TRUE(day.TrySetValue("7"));
    EXPECT_FALSE(day.TrySetValue(engine::Value()));
    EXPECT_ANY_THROW(day.TrySetValue("seven"));
    EXPECT_ANY_THROW(day.TrySetValue(3e10));
    EXPECT_EQ(day.Value(), 7);
    EXPECT_TRUE(seen.TrySetValue(2));
    EXPECT_TRUE(seen.Value());
    text.SetValue("Mia");
    EXPECT_TRUE(text.TrySetValue(engine::Value()));
    EXPECT_EQ(text.Value(), "");
    EXPECT_FALSE(Make<ScriptableSpriteValue>().TrySetValue("ball"));
}

TEST_F(ScriptableValues, LastOverARestart) {
    SceneObject& first = StartSaver();
    EXPECT_EQ(Saved(), "");
    day.SetValue(5), progress.SetValue(0.1f), text.SetValue("Mia \"M\""), seen.SetValue(true);
    Settle();
    EXPECT_EQ(Saved(), R"({"day":5,"progress":0.1,"name":"Mia \"M\"","seen":true})");
    DestroyNow(&first);

    for (bool asyncLoad : {false, true}) {
        day.SetValue(1), progress.SetValue(0), text.SetValue(""), seen.SetValue(false);
        SceneObject& next = StartSaver(0, asyncLoad);
        Settle();
        EXPECT_EQ(day.Value(), 5);
        EXPECT_EQ(progress.Value(), 0.1f);
        EXPECT_EQ(text.Value(), "Mia \"M\"");
        EXPECT_TRUE(seen.Value());
        DestroyNow(&next);
    }
    EXPECT_EQ(log, "");
}

TEST_F(ScriptableValues, DelayedSaveTakesTheLastValues) {
    SceneObject& saver = StartSaver(2);
    for (int i = 0; i < 5; ++i) day.SetValue(10 + i), FrameLoop::Step(10);
    Settle();
    EXPECT_EQ(Saved(), "");
    saver.SetActive(false);  // the values are still worth keeping
    FrameLoop::Step(80);
    Settle();
    EXPECT_NE(Saved().find("\"day\":14"), std::string::npos) << Saved();

    saver.SetActive(true);
    day.SetValue(20);
    App::Pause();
    EXPECT_NE(Saved().find("\"day\":20"), std::string::npos) << "pending when the app was left";
    App::Resume();
    day.SetValue(30);
    DestroyNow(&saver);
    EXPECT_NE(Saved().find("\"day\":30"), std::string::npos) << "pending when it ended";
}

TEST_F(ScriptableValues, ADamagedFileCostsOnlyItself) {
    struct {
        const char *file, *log;
        int day;
        float progress;
    } cases[] = {{R"({"day": [1], "progress": 0.5, "old": 3})", "Failed to set ", 1, 0.5f},
                 {R"({"seen": "perhaps", "progress": 0.5})", "neither true nor false", 1, 0.5f},
                 {R"({"day": 4, "progr)", "line 1", 1, 0},
                 {R"([4])", "", 1, 0}};
    for (auto& each : cases) {
        day.SetValue(1), progress.SetValue(0), log.clear();
        Store(each.file);
        SceneObject& saver = StartSaver();
        EXPECT_EQ(day.Value(), each.day) << each.file;
        EXPECT_EQ(progress.Value(), each.progress) << each.file;
        EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), *each.log ? 1 : 0) << log;
        EXPECT_NE(log.find(each.log), std::string::npos) << log;
        day.SetValue(9);
        Settle();
        EXPECT_NE(Saved().find("\"day\":9"), std::string::npos) << "saved again: " << Saved();
        DestroyNow(&saver);
    }
}

TEST_F(ScriptableValues, PictureFollowsItsValueWhileEnabled) {
    auto& shown = Make<ScriptableSpriteValue>();
    Sprite* ball = Sprite::Create(nullptr, {0, 0, 1, 1}, {});
    Sprite* bear = Sprite::Create(nullptr, {0, 0, 1, 1}, {});
    SceneObject& frame = SceneObject::Create("Frame");
    frame.SetActive(false);
    auto& renderer = frame.Add<SpriteRenderer>();
    Component& binder = frame.Add(*Type::Find("SetSpriteRendererSpriteBehaviour"));
    TypeOf(binder).Field("_scriptableValue")->Set(binder, &shown);
    TypeOf(binder).Field("_renderer")->Set(binder, &renderer);
    shown.SetValue(ball);
    frame.SetActive(true);
    EXPECT_EQ(renderer.sprite, ball);
    shown.SetValue(bear);
    EXPECT_EQ(renderer.sprite, bear);
    binder.SetEnabled(false);
    shown.SetValue(ball);
    EXPECT_EQ(renderer.sprite, bear);
    binder.SetEnabled(true);
    EXPECT_EQ(renderer.sprite, ball);
    DestroyNow(&frame);
}
