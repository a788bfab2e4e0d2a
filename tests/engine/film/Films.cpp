#include <gtest/gtest.h>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/film/VideoClip.h"
#include "engine/film/VideoPlayer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/frame/FrameLoop.h"

using namespace engine;

namespace {

/// A film of one second, 20 × 10 pixels: green above, below red in its first half and blue in its second.
class Films : public testing::Test, public Tracked {
protected:
    std::string folder = testing::TempDir() + "films";
    std::vector<std::string> own = Files::ContentFolders();
    int complaints = 0, ends = 0;
    SceneObject& object = SceneObject::Create("Television");
    VideoPlayer& player = object.Add<VideoPlayer>();

    Films() {
        Files::UseContentFolders({"tests/engine/film", folder});
        player.clip = Assets::Load<VideoClip>("red-then-blue");
        player.OnEnded.Add(this, &Films::End);
        Log::OnLine.Add(this, &Films::Complain);
    }
    ~Films() override {
        DestroyNow(&object);
        Files::UseContentFolders(own);
        Files::DeleteFolder(folder);
    }
    void End() { ++ends; }
    void Complain(const LogLine&) { ++complaints; }

    Ref<VideoClip> Write(const std::string& name, size_t bytes, char filling = 0) {
        Bytes file = filling ? Bytes(bytes, std::byte(filling)) : *player.clip->File();
        file.resize(bytes);
        Files::CreateFolder(folder + "/videos");
        Files::Replace(folder + "/videos/" + name + ".ogv", file);
        return Assets::Load<VideoClip>(name);
    }
    char Below() const {
        const Color color = player.Texture()->PixelAt(19, 1);
        return color.r > 0.7f && color.b < 0.2f ? 'r' : color.b > 0.7f && color.r < 0.2f ? 'b' : '?';
    }
};

}

TEST_F(Films, PlaysToItsEnd) {
    EXPECT_EQ(player.clip->Width(), 20);
    EXPECT_EQ(player.clip->Height(), 10);
    EXPECT_EQ(player.clip->Length(), 1);
    EXPECT_TRUE(player.Play());
    EXPECT_FALSE(player.IsPlaying());
    FrameLoop::Step(1);
    EXPECT_TRUE(player.IsPlaying());
    ASSERT_EQ(PlayingSounds().size(), 1u);
    EXPECT_GT(player.Texture()->PixelAt(0, 9).g, 0.7f);
    FrameLoop::Step(29);
    EXPECT_EQ(Below(), 'r');
    FrameLoop::Step(1);
    EXPECT_EQ(Below(), 'b');
    FrameLoop::Step(29);
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_EQ(ends, 0);
    FrameLoop::Step(1);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(PlayingSounds().empty());
    EXPECT_EQ(complaints, 0);
    EXPECT_TRUE(player.Play());  // from the beginning
    EXPECT_EQ(Below(), 'r');
    FrameLoop::Step(2);
    EXPECT_EQ(PlayingSounds().size(), 1u);
}

TEST_F(Films, AFaultAtTheEndCostsNothingElse) {
    struct Faulty : Tracked {
        void End() { throw std::runtime_error("no"); }
    } faulty;
    player.OnEnded.Add(&faulty, &Faulty::End);
    player.Play();
    FrameLoop::Step(70);
    EXPECT_EQ(complaints, 1);
}

TEST_F(Films, StopsWithoutTellingOfAnEnd) {
    AudioSource& source = object.Add<AudioSource>();
    player.audioSource = &source;
    player.Play();
    FrameLoop::Step(10);
    EXPECT_TRUE(source.IsPlaying());
    player.Stop();
    EXPECT_FALSE(player.IsPlaying() || source.IsPlaying());
    player.Play();
    FrameLoop::Step(10);
    object.SetActive(false);
    EXPECT_FALSE(player.IsPlaying() || player.Play());
    object.SetActive(true);
    FrameLoop::Step(70);
    EXPECT_EQ(ends, 0);
}

TEST_F(Films, NobodyWaitsForADamagedOne) {
    const size_t whole = player.clip->File()->size();
    player.clip = Write("cut-off", whole - 200);
    EXPECT_TRUE(player.Play());
    FrameLoop::Step(61);
    EXPECT_EQ(ends, 1);

    for (const Ref<VideoClip>& clip :
         {Ref<VideoClip>(), Write("nonsense", 5000, 'x'), Write("only-heads", 3000), Write("nothing", 0)}) {
        complaints = 0;
        player.clip = clip;
        EXPECT_FALSE(player.Play());
        FrameLoop::Step(2);
        EXPECT_FALSE(player.IsPlaying());
        EXPECT_EQ(complaints, 1);
    }
    EXPECT_EQ(ends, 1);
}
