#include "game/behaviours/frames/ZDEClickObjectAnimation.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Sounds.h"

void ZDEClickObjectAnimation::Start() {
    if (objects.empty()) return Log::Exception("Please assign the object's array", this);
    FrameAnimation::Start();
}

void ZDEClickObjectAnimation::OnPointerDown(Object*, Vec2) {
    Kit::PlaySound(clickSound);
    if (!isPlaying) return PlayAnimation(true);
    if (!stopIfLooping) return;
    StopAnimation(true);
    if (!loop) index = 0;
}

void ZDEClickObjectAnimation::TakeUpState(int state) {
    if (loop) return state ? PlayAnimation(false) : StopAnimation(false);
    isPlaying = false;
    inverse = state != 0;
    index = inverse ? static_cast<int>(objects.size()) - 1 : 0;
    LoadedStaticData();
}

void ZDEClickObjectAnimation::Describe(TypeBuilder<ZDEClickObjectAnimation>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEClickObjectAnimation");
    DescribeFrames(type);
    type.Field("volume", &ZDEClickObjectAnimation::volume);
    type.Field("endLoopDelay", &ZDEClickObjectAnimation::endLoopDelay);
}
template struct Registered<ZDEClickObjectAnimation>;
