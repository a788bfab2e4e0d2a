#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "game/core/sound/ZDAudioController.h"
#include "tests/game/Playroom.h"

class GameSounds : public Playroom {
protected:
    Ref<ZDSoundManager> sounds;
    AudioClip& pop = *AudioClip::Create("pop", 24000, 1, 48000);  // half a second

    void SetUp() override {
        Playroom::SetUp();
        sounds = ZDSoundManager::Instance();
    }
    void TearDown() override {
        Playroom::TearDown();
        DestroyNow(&pop);
    }
};

TEST_F(GameSounds, UseSilentVoicesAgain) {
    Ref<ZDAudioController> first = sounds->Play(&pop), second = sounds->Play(&pop);
    EXPECT_NE(first, second);
    EXPECT_EQ(second->Owner().name, "sound_pop");
    EXPECT_EQ(second->PlayID(), first->PlayID() + 1);
    Step(40);
    int32_t old = first->PlayID();
    first->SetPitch(1.2f);
    EXPECT_EQ(sounds->Play(&pop), first);
    EXPECT_EQ(first->Pitch(), 1) << "that was for the last sound";
    sounds->StopControllerWithIDPlaying(&pop, old);
    EXPECT_TRUE(first->IsPlaying()) << "that was another's sound";
    EXPECT_TRUE(sounds->IsControllerWithIDPlaying(&pop, first->PlayID()));
    sounds->StopControllerWithIDPlaying(&pop, first->PlayID());
    EXPECT_FALSE(first->IsPlaying());

    Ref<ZDAudioController> own = sounds->AllocForCustomUse(&pop, true);
    for (int i = 0; i < 5; ++i) EXPECT_NE(sounds->Play(&pop), own);
    EXPECT_FALSE(sounds->Play(static_cast<AudioClip*>(nullptr)));
}

// However large the thing that is put into it. A chain for gems, say, plays a melody.
TEST_F(GameSounds, SocketsStayInTune) {
    ZDSocket& socket = SleepingSocket("Chain", {30, 5});
    socket.recieveClip = &pop;
    socket.SetActive(true);
    ZDDraggableObject& gem = SleepingThing("Gem", 25, 0.5f);
    gem.socketTags = {{{"Toys\\Box"}, {}}};
    gem.dropPitch = 1.1f;
    gem.SetActive(true);
    Step(5);
    EXPECT_TRUE(socket.Receive(&gem));
    std::vector<Ref<AudioSource>> voices;
    root->AllBelow(voices);
    std::erase_if(voices, [&](const Ref<AudioSource>& voice) { return !voice->IsPlaying() || voice->Clip() != &pop; });
    EXPECT_FALSE(voices.empty());
    for (const Ref<AudioSource>& voice : voices) EXPECT_EQ(voice->pitch, 1);
}

TEST_F(GameSounds, FadeAndWait) {
    Ref<ZDAudioController> voice = sounds->Play(&pop, 0.8f, 0, true);
    voice->FadeOut(2);
    Step(90);
    EXPECT_TRUE(voice->IsPlaying());
    Step(10);
    EXPECT_FALSE(voice->IsPlaying());
    EXPECT_FLOAT_EQ(voice->Volume(), 0.8f) << "the next one would be silent";

    voice->Play();
    voice->FadeOut(1);
    Step(24);
    float left = voice->Volume();
    voice->FadeIn(1);
    Step(1);
    EXPECT_GT(voice->Volume(), left);
    Step(60);
    EXPECT_TRUE(voice->IsPlaying());
    EXPECT_EQ(voice->Volume(), 1);
    voice->Stop();

    voice->Play(0.5f);
    Step(20);
    EXPECT_FALSE(voice->IsPlaying());
    Step(20);
    EXPECT_TRUE(voice->IsPlaying());
    voice->Stop(), voice->Play(0.5f), voice->Stop();
    Step(60);
    EXPECT_FALSE(voice->IsPlaying());
}

TEST_F(GameSounds, KeepTheirRanges) {
    Ref<ZDAudioController> voice = sounds->Get(&pop);
    struct Case {
        float given, volume, distance, maxDistance, spread;
    };
    for (const Case& each : {Case{1.7f, 1, 1.7f, 1.7f, 0},
                             {-3, 0, 1, 500, 0},
                             {0.25f, 0.25f, 0.25f, 0.25f, 90},
                             {600, 1, 1, 500, 0},
                             {0, 0, 1, 500, 0}}) {
        voice->SetVolume(each.given), voice->SetDistance(each.given), voice->SetMaxDistance(each.given),
            voice->SetSpread(each.given);
        EXPECT_EQ((std::array{voice->Volume(), voice->Distance(), voice->MaxDistance(), voice->Spread()}),
                  (std::array{each.volume, each.distance, each.maxDistance, each.spread}))
            << each.given;
    }
    for (auto [code, read] : {std::pair{1, 1}, {2, 2}, {7, 0}}) {
        voice->SetRolloff(code);
        EXPECT_EQ(voice->Rolloff(), read);
    }
}

TEST_F(GameSounds, FollowWhatTheyBelongTo) {
    ZDDraggableObject& drum = Thing("Drum", 25, 0);
    Ref<ZDAudioController> voice = sounds->Play(&pop, 1, drum.Place());
    voice->SetLoop(true);
    drum.SetWorldPosition({30, 1});
    EXPECT_EQ(voice->WorldPosition(), (Vec2{30, 1}));
    EXPECT_EQ(voice->WorldPositionZ(), sounds->Listener()->Place().WorldPosition().z);
    voice->SetLockZToCamera(true);
    Step(2);
    EXPECT_EQ(voice->WorldPositionZ(), ZDCameraManager::Instance()->CameraTransform().WorldPosition().z);
    DestroyNow(&drum.Owner());
    Step(2);
    EXPECT_TRUE(sounds->lockZToCamera.empty());
    EXPECT_TRUE(sounds->Play(&pop)) << "a voice that died with its object is forgotten";
}

TEST_F(GameSounds, AreClearInViewAndSilentNextDoor) {
    auto heardFrom = [&](float x) {
        Transform& place = SceneObject::Create("Bell", root).Place();
        place.SetPosition({x, 1});
        Ref<ZDAudioController> voice = sounds->Play(&pop, 1, place);
        Step();
        auto gains = voice->Source()->GainsFor(AudioListener::Current());
        return std::max(gains.left, gains.right);
    };
    EXPECT_GT(heardFrom(29), 0.85f);
    EXPECT_GT(heardFrom(20.2f), 0.65f);       // at the edge of the view
    EXPECT_NEAR(heardFrom(50), 0.3f, 0.05f);  // far off in the same room
    EXPECT_EQ(heardFrom(17), 0);
    ZDCameraManager::Instance()->GoToRoom("Start", 1, 0);
    EXPECT_GT(heardFrom(17), 0.65f);
}
