#pragma once
#include "engine/core/Ref.h"
#include "game/core/Engine.h"

class ZDAudioController;

namespace Kit {

/// A prop's own voice, as an undescribed member: `motor.Loop(*this, motorSound)`, `motor.Stop()`. Nobody else
/// is ever handed it, so a late stop cannot silence another prop. It is made at the first use, as a child
/// of the prop: heard from there, silent while that is inactive, gone with it, never saved.
/// Without a clip every call does nothing.
class Voice {
public:
    enum class Heard { Nearby, Everywhere };

    explicit Voice(Heard heard = Heard::Nearby) : heard(heard) {}

    void Play(const Component& prop, AudioClip* clip, float volume = 1, float delay = 0);  // once, from the start
    void Loop(const Component& prop, AudioClip* clip, float volume = 1);  // goes on when it loops already
    void Stop();
    void FadeOut(float seconds);
    bool IsPlaying() const;
    void SetVolume(float volume);
    void SetPitch(float pitch);

    /// The voice itself, made if need be and not started, for what the short forms lack.
    Ref<ZDAudioController> Prepare(const Component& prop, AudioClip* clip);

private:
    Heard heard;
    Ref<ZDAudioController> controller;
    bool isFading = false;
};

}
