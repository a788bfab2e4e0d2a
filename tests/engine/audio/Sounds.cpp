#include <fstream>
#include <gtest/gtest.h>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Allocations.h"
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/FrameLoop.h"
#include "engine/scene/frame/Phases.h"

using namespace engine;

namespace {

class Sounds : public testing::Test {
protected:
    SceneObject& object = SceneObject::Create("Radio");
    AudioSource& source = object.Add<AudioSource>();
    AudioClip& half = *AudioClip::Create("half", 44100, 2, 44100);  // of a second

    Sounds() { source.SetClip(&half); }
    ~Sounds() override {
        DestroyNow(&object);
        DestroyNow(&half);
    }
    int FramesUntilOver() {
        int frames = 0;
        for (; source.IsPlaying() && frames < 1000; ++frames) FrameLoop::Step(1);
        return frames;
    }
};

/// Sounds from a folder of the test's own.
class SoundFiles : public Tracked {
public:
    int complaints = 0;

    SoundFiles() {
        Files::UseContentFolders({"tests/engine/audio", folder});
        Log::OnLine.Add(this, &SoundFiles::Count);
    }
    ~SoundFiles() override {
        Files::UseContentFolders(own);
        Files::DeleteFolder(folder);
    }
    void Write(const std::string& name, const Bytes& bytes) {
        Files::CreateFolder(folder + "/sounds");
        Files::Replace(folder + "/sounds/" + name + ".ogg", bytes);
    }

private:
    std::vector<std::string> own = Files::ContentFolders();
    std::string folder = testing::TempDir() + "sound-files";
    void Count(const LogLine&) { ++complaints; }
};

}

TEST_F(Sounds, EndByTheirFrames) {
    struct Case {
        float pitch;
        int frames;
    };
    for (const Case& c : {Case{1, 30}, {0.25f, 120}, {1.2f, 25}}) {
        source.pitch = c.pitch;
        source.Play();
        EXPECT_EQ(FramesUntilOver(), c.frames) << c.pitch;
        EXPECT_EQ(source.Position(), 0);
    }
}

TEST_F(Sounds, PauseKeepsThePlaceAndStopDoesNot) {
    source.Play();
    FrameLoop::Step(12);
    EXPECT_NEAR(source.Position(), 0.2f, 1e-6f);
    source.Pause();
    FrameLoop::Step(50);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_NEAR(source.Position(), 0.2f, 1e-6f);
    source.Resume();
    EXPECT_EQ(FramesUntilOver(), 18);

    source.Play();
    FrameLoop::Step(12);
    source.SetClip(&half);
    EXPECT_TRUE(source.IsPlaying());
    source.Play();
    EXPECT_EQ(FramesUntilOver(), 30);
    source.Play();
    source.SetClip(nullptr);
    source.Resume();
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(Sounds, ALoopGoesOnUntilItIsCleared) {
    source.loop = true;
    source.volume = 0.4f;
    source.Play();
    FrameLoop::Step(100);
    const auto playing = PlayingSounds();
    ASSERT_EQ(playing.size(), 1u);
    EXPECT_EQ(playing[0].clip, "half");
    EXPECT_EQ(playing[0].volume, 0.4f);
    EXPECT_TRUE(playing[0].loop);
    EXPECT_NEAR(playing[0].position, 10 / 60.f, 1e-5f);
    source.loop = false;
    EXPECT_EQ(FramesUntilOver(), 20);
    EXPECT_TRUE(PlayingSounds().empty());
}

TEST_F(Sounds, SwitchedOffTheyStop) {
    for (const bool comesBack : {false, true}) {
        source.playOnAwake = comesBack;
        source.Play();
        object.SetActive(false);
        EXPECT_FALSE(source.IsPlaying());
        source.Play();
        EXPECT_FALSE(source.IsPlaying());
        object.SetActive(true);
        EXPECT_EQ(source.IsPlaying(), comesBack);
    }
    source.SetEnabled(false);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(Sounds, DistanceAndSide) {
    struct Case {
        Rolloff rolloff;
        float min, max, blend, spread;
        Vec3 place;
        float left, right;
    };
    const Vec3 ear{10, 5, -20};
    AudioListener& listener = SceneObject::Create("Ear").Add<AudioListener>();
    listener.Place().SetPosition(ear);
    for (const Case& c : {Case{Rolloff::Linear, 1, 30, 1, 360, {0, 15.5f, 0}, 0.5f, 0.5f},
                          {Rolloff::Linear, 1, 30, 0.5f, 360, {0, 15.5f, 32000}, 0.75f, 0.75f},
                          {Rolloff::Custom, 1, 30, 1, 360, {0, 99, 0}, 0, 0},
                          {Rolloff::Logarithmic, 2, 20, 1, 360, {0, 8, 0}, 0.25f, 0.25f},
                          {Rolloff::Logarithmic, 2, 20, 1, 360, {0, 100, 0}, 0.1f, 0.1f},
                          {Rolloff::Linear, 9, 9, 1, 90, {9, 0, 0}, 0.25f, 1},
                          {Rolloff::Linear, 30, 40, 1, 0, {-20, 0, 0}, 1, 0},
                          {Rolloff::Linear, 1, 2, 0, 0, {-20, 0, 0}, 1, 1}}) {
        source.rolloff = c.rolloff, source.minDistance = c.min, source.maxDistance = c.max;
        source.spatialBlend = c.blend, source.spread = c.spread;
        object.Place().SetPosition(ear + c.place);
        const auto gains = source.GainsFor(&listener);
        EXPECT_NEAR(gains.left, c.left, 1e-6f);
        EXPECT_NEAR(gains.right, c.right, 1e-6f);
    }
    DestroyNow(&listener.Owner());
    EXPECT_EQ(source.GainsFor(nullptr).left, 1);
    source.mute = true;
    EXPECT_EQ(source.GainsFor(nullptr).left, 0);
}

TEST_F(Sounds, TheFirstListenerHears) {
    SceneObject& ear = SceneObject::Create("Ear");
    AudioListener& listener = ear.Add<AudioListener>();
    EXPECT_EQ(AudioListener::Current(), &listener);
    DestroyNow(&ear);
    EXPECT_FALSE(AudioListener::Current());
}

TEST_F(Sounds, ValuesSurviveTheWayThroughFloats) {
    AudioClip& all = *AudioClip::Create("all", 65536, 1, 48000);
    std::vector<float> floats(65536), back(65536);
    for (int i = 0; i < 65536; ++i) floats[static_cast<size_t>(i)] = static_cast<float>(i - 32768) / 32767.0f;
    all.Write(floats, 0);
    all.Read(back, 0);
    EXPECT_EQ(floats, back);
    for (size_t i = 0; i < 65536; ++i) ASSERT_EQ((*all.Ready())[i], static_cast<int>(i) - 32768);
    DestroyNow(&all);
}

TEST_F(Sounds, PlayingAllocatesNothing) {
    source.loop = true;
    source.Play();
    FrameLoop::Step(2);
    for (int i = 0; i < 70; ++i) {
        const int64_t before = Allocations();
        Phases::AdvanceSounds();
        Phases::PlaceSounds();
        EXPECT_EQ(Allocations(), before);
    }
}

TEST_F(Sounds, FilesAreReadOnceAndDamageCostsOneLine) {
    SoundFiles files;
    const Ref<AudioClip> tone = Assets::Load<AudioClip>("half-second");
    ASSERT_TRUE(tone);
    EXPECT_EQ(tone->Length(), 0.5f);
    EXPECT_TRUE(tone->LoadData());
    EXPECT_EQ(tone->Ready()->size(), 22050u);
    tone->UnloadData();
    tone->ReadAhead();
    EXPECT_TRUE(tone->LoadData());  // whether a worker has begun or not
    EXPECT_EQ(tone->Decoded()->size(), 22050u);
    tone->UnloadData();
    float values[2000];
    tone->Read(values, 20000);
    EXPECT_GT(*std::max_element(values, values + 2000), 0.05f);
    EXPECT_EQ(files.complaints, 0);

    Bytes bytes = Files::ReadAll("tests/engine/audio/sounds/half-second.ogg");
    files.Write("noise", Bytes(5000, std::byte{7}));
    Bytes tune = bytes;  // with much between its first page and the others
    tune.insert(tune.begin() + 58, 100'000, std::byte{});
    files.Write("tune", tune);
    EXPECT_EQ(Assets::Load<AudioClip>("tune")->Length(), 0.5f);
    tune.resize(tune.size() + 9000);
    for (char letter : std::string_view("OggS cut")) tune.push_back(static_cast<std::byte>(letter));
    files.Write("cut-page", tune);  // where the next page had only just begun
    EXPECT_EQ(Assets::Load<AudioClip>("cut-page")->Length(), 0.5f);
    EXPECT_EQ(files.complaints, 0);
    bytes.resize(bytes.size() - 300);
    files.Write("cut", bytes);
    for (const char* name : {"cut", "noise"}) {
        files.complaints = 0;
        source.SetClip(Assets::Load<AudioClip>(name));
        source.Play();
        FrameLoop::Step(40);
        EXPECT_EQ(files.complaints, 1) << name;
        EXPECT_FALSE(source.IsPlaying());
    }
}
