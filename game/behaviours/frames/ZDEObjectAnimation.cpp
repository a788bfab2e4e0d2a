#include "game/behaviours/frames/ZDEObjectAnimation.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Sounds.h"

void ZDEObjectAnimation::PlayTheAnimation() {
    Kit::PlaySound(clickSound);
    if (isPlaying && loop && stopIfLooping) StopAnimation(true);
    else PlayAnimation(true);
}

void ZDEObjectAnimation::Describe(TypeBuilder<ZDEObjectAnimation>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEObjectAnimation");
    DescribeFrames(type);
    type.Method("PlayTheAnimation", &ZDEObjectAnimation::PlayTheAnimation);
}
template struct Registered<ZDEObjectAnimation>;
