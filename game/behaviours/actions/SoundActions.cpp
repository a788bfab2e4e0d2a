#include "engine/animation/StateMachine.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/behaviours/actions/InstantAction.h"
#include "game/core/sound/ZDAudioController.h"
#include "game/core/sound/ZDSoundManager.h"

// Machine actions that play through the sound manager, so that a machine needs no audio source of its own.
namespace {

/// Base of the actions that ask the manager for a voice.
class VoiceAction : public InstantAction {
public:
    Var<Ref<Object>> clip;
    ObjectTarget sceneObject;  // with `is3D` the voice follows it
    Var<bool> is3D;
    Var<Ref<Object>> controller;  // receives the voice

    static void Describe(TypeBuilder<VoiceAction>& type) {
        type.Name("Game", "VoiceAction");
        type.Base<InstantAction>();
        type.Field("clip", &VoiceAction::clip);
        type.Field("sceneObject", &VoiceAction::sceneObject);
        type.Field("is3D", &VoiceAction::is3D);
        type.Field("controller", &VoiceAction::controller);
    }

protected:
    virtual bool IsWanted() const { return true; }
    virtual void ActWith(ZDSoundManager& sounds, AudioClip& sound, Transform& place) = 0;

    void Act() final {
        if (!IsWanted()) return;
        Ref<AudioClip> sound = As<AudioClip>(clip.Get());
        if (!sound) return Warn("Missing Audio Clip!");
        auto sounds = ZDSoundManager::Instance();
        if (!sounds) return Warn("ZDSoundManager not initialised!");
        if (Ref<SceneObject> object = sceneObject.Get(*this)) ActWith(*sounds, *sound, object->Place());
    }
};

/// Takes a voice without starting it, for `AudioControllerControl`.
class AudioControllerAllocation : public VoiceAction {
public:
    Var<bool> lockController;  // the voice is the machine's for good
    Var<bool> playOnAwake;

    static void Describe(TypeBuilder<AudioControllerAllocation>& type) {
        type.Name("Game", "AudioControllerAllocation");
        type.Base<VoiceAction>();
        type.Field("lockController", &AudioControllerAllocation::lockController);
        type.Field("playOnAwake", &AudioControllerAllocation::playOnAwake);
    }

protected:
    bool IsWanted() const override { return controller.IsBound(); }
    void ActWith(ZDSoundManager& sounds, AudioClip& sound, Transform& place) override {
        Ref<ZDAudioController> voice = sounds.AllocForCustomUse(&sound, lockController.Get(), is3D.Get(), &place);
        voice->Source()->playOnAwake = playOnAwake.Get();
        controller.Set(voice);
    }
};

/// With `resultID`, which receives the number of the play, the sound is not started again while it still plays.
class PlaySoundWithSoundManager : public VoiceAction {
public:
    Var<float> volume = 1.f, delay;
    Var<bool> loop;
    Var<int> resultID;

    static void Describe(TypeBuilder<PlaySoundWithSoundManager>& type) {
        type.Name("Game", "PlaySoundWithSoundManager");
        type.Base<VoiceAction>();
        type.Field("volume", &PlaySoundWithSoundManager::volume);
        type.Field("delay", &PlaySoundWithSoundManager::delay);
        type.Field("loop", &PlaySoundWithSoundManager::loop);
        type.Field("resultID", &PlaySoundWithSoundManager::resultID);
    }

protected:
    void ActWith(ZDSoundManager& sounds, AudioClip& sound, Transform& place) override {
        if (resultID.IsBound() && sounds.IsControllerWithIDPlaying(&sound, resultID.Get())) return;
        Ref<ZDAudioController> voice = sounds.Play(&sound, volume.Get(), delay.Get(), loop.Get(), is3D.Get(), &place);
        if (!voice) return;
        resultID.Set(voice->PlayID());
        controller.Set(voice);
    }
};

class AudioControllerControl : public InstantAction {
public:
    enum class AudioControllerAction { Play, Stop, PlayLooped };

    Var<Ref<Object>> audioController;
    AudioControllerAction action = AudioControllerAction::Play;
    float volume = 1;

    static void Describe(TypeBuilder<AudioControllerControl>& type) {
        type.Name("Game", "AudioControllerControl");
        type.Base<InstantAction>();
        type.Field("audioController", &AudioControllerControl::audioController);
        type.Field("action", &AudioControllerControl::action);
        type.Field("volume", &AudioControllerControl::volume);
    }

protected:
    void Act() override {
        if (!audioController.Get()) return;
        Ref<ZDAudioController> voice = As<ZDAudioController>(audioController.Get());
        if (!voice) return Log::Info("Cast error at " + Machine().machine + " AudioControllerControl", &Machine());
        if (action == AudioControllerAction::Stop) return voice->Stop();
        voice->SetLoop(action == AudioControllerAction::PlayLooped);
        voice->SetVolume(volume);
        voice->Play();
    }
};

void Describe(TypeBuilder<AudioControllerControl::AudioControllerAction>& type) {
    type.Name("Game", "AudioControllerControl+AudioControllerAction");
    type.Choice("Play", AudioControllerControl::AudioControllerAction::Play);
    type.Choice("Stop", AudioControllerControl::AudioControllerAction::Stop);
    type.Choice("PlayLooped", AudioControllerControl::AudioControllerAction::PlayLooped);
}

/// Stops what `PlaySoundWithSoundManager` started, unless the voice has been given to somebody else since.
class StopControllerWithID : public InstantAction {
public:
    enum class AudioControllerAction { Play, Stop, PlayLooped };  // of no field

    Var<Ref<Object>> audioClip;
    Var<int> resultID;

    static void Describe(TypeBuilder<StopControllerWithID>& type) {
        type.Name("Game", "StopControllerWithID");
        type.Base<InstantAction>();
        type.Field("audioClip", &StopControllerWithID::audioClip);
        type.Field("resultID", &StopControllerWithID::resultID);
    }

protected:
    void Act() override {
        if (auto sounds = ZDSoundManager::Instance())
            sounds->StopControllerWithIDPlaying(As<AudioClip>(audioClip.Get()), resultID.Get());
    }
};

void Describe(TypeBuilder<StopControllerWithID::AudioControllerAction>& type) {
    type.Name("Game", "StopControllerWithID+AudioControllerAction");
    type.Choice("Play", StopControllerWithID::AudioControllerAction::Play);
    type.Choice("Stop", StopControllerWithID::AudioControllerAction::Stop);
    type.Choice("PlayLooped", StopControllerWithID::AudioControllerAction::PlayLooped);
}

/// Only finishes: a machine may name it and its fields, which have no effect.
class AudioSourceGetData : public InstantAction {
public:
    enum class AudioControllerAction { Play, Stop };

    Var<Ref<Object>> audioSource;
    int outPutDataResolution = 0;
    std::vector<float> outputDataSamples;
    int outputDataChannels = 0;
    bool everyFrame = false;
    AudioControllerAction action = AudioControllerAction::Play;

    static void Describe(TypeBuilder<AudioSourceGetData>& type) {
        type.Name("Game", "AudioSourceGetData");
        type.Base<InstantAction>();
        type.Field("audioSource", &AudioSourceGetData::audioSource);
        type.Field("outPutDataResolution", &AudioSourceGetData::outPutDataResolution);
        type.Field("outputDataSamples", &AudioSourceGetData::outputDataSamples);
        type.Field("outputDataChannels", &AudioSourceGetData::outputDataChannels);
        type.Field("everyFrame", &AudioSourceGetData::everyFrame);
        type.Field("action", &AudioSourceGetData::action);
    }

protected:
    void Act() override {}
};

void Describe(TypeBuilder<AudioSourceGetData::AudioControllerAction>& type) {
    type.Name("Game", "AudioSourceGetData+AudioControllerAction");
    type.Choice("Play", AudioSourceGetData::AudioControllerAction::Play);
    type.Choice("Stop", AudioSourceGetData::AudioControllerAction::Stop);
}

}

template struct Registered<VoiceAction>;
template struct Registered<AudioControllerAllocation>;
template struct Registered<PlaySoundWithSoundManager>;
template struct Registered<AudioControllerControl>;
template struct Registered<AudioControllerControl::AudioControllerAction>;
template struct Registered<StopControllerWithID>;
template struct Registered<StopControllerWithID::AudioControllerAction>;
template struct Registered<AudioSourceGetData>;
template struct Registered<AudioSourceGetData::AudioControllerAction>;
