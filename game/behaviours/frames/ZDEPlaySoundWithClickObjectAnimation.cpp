#include "game/behaviours/frames/ZDEPlaySoundWithClickObjectAnimation.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/behaviours/frames/ZDEClickObjectAnimation.h"

void ZDEPlaySoundWithClickObjectAnimation::Start() {
    isPlaying = false;  // it may come out of a save, which keeps no voice
    if (!dancingSound) return Log::Info("contact me.", this);
    Ref<ZDEClickObjectAnimation> animation;
    if (!Fill(animation)) return;
    animation->onEndAnimReached.Add(this, &ZDEPlaySoundWithClickObjectAnimation::HandleEndAnim);
    animation->onResetAnim.Add(this, &ZDEPlaySoundWithClickObjectAnimation::HandleEndAnim);
}

void ZDEPlaySoundWithClickObjectAnimation::OnPointerDown(Object*, Vec2) {
    ac.Loop(*this, dancingSound);
    isPlaying = ac.IsPlaying();
}

void ZDEPlaySoundWithClickObjectAnimation::HandleEndAnim(Object*) {
    isPlaying = false;
    ac.Stop();
}

void ZDEPlaySoundWithClickObjectAnimation::Describe(TypeBuilder<ZDEPlaySoundWithClickObjectAnimation>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEPlaySoundWithClickObjectAnimation");
    type.Base<ZDInteractive>();
    type.Field("dancingSound", &ZDEPlaySoundWithClickObjectAnimation::dancingSound);
    type.Field("isPlaying", &ZDEPlaySoundWithClickObjectAnimation::isPlaying);
}
template struct Registered<ZDEPlaySoundWithClickObjectAnimation>;
