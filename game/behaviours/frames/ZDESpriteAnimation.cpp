#include "game/behaviours/frames/ZDESpriteAnimation.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "game/kit/Lists.h"

void ZDESpriteAnimation::Start() {
    if (!playFromStart && !isPlaying) return;
    CancelCalls(&ZDESpriteAnimation::GoNext);  // a saved run has no step pending, one that code has just begun has
    PlayAnimation();
}

void ZDESpriteAnimation::PlayAnimation() {
    isPlaying = true;
    CallLater(&ZDESpriteAnimation::GoNext, frameSpeed);
}

void ZDESpriteAnimation::StopAnimation() {
    isPlaying = false;
    CancelCalls(&ZDESpriteAnimation::GoNext);
}

void ZDESpriteAnimation::ResetAnimation() { ShowSprite(0); }

void ZDESpriteAnimation::StopLooping() {
    if (index + 1 == Kit::Count(sprites) && Owner().IsActiveInHierarchy()) StartRoutine(YStopLoopingLater());
    else loop = false;
}

Routine ZDESpriteAnimation::YStopLoopingLater() {
    co_await Seconds(2 * frameSpeed);
    loop = false;
}

void ZDESpriteAnimation::GoNext() {
    if (sprites.empty()) isPlaying = false;
    if (!isPlaying) return;
    index = Kit::Limited(index, Kit::Count(sprites));
    ShowSprite(index);
    index += inverse ? -1 : 1;
    if (Kit::Has(sprites, index)) return CallLater(&ZDESpriteAnimation::GoNext, frameSpeed);

    bool wentForward = index >= 0;
    if (wentForward) onEndAnim.Raise(this);
    index = wentForward == circularPlay ? 0 : Kit::Count(sprites) - 1;
    if (!circularPlay) inverse = !inverse;
    if (loop) return CallLater(&ZDESpriteAnimation::GoNext, frameSpeed);
    ShowSprite(index);
    isPlaying = false;
}

void ZDESpriteAnimation::ShowSprite(int number) {
    if (spriteRenderer && Kit::Has(sprites, number)) spriteRenderer->sprite = Kit::At(sprites, number);
}

void ZDESpriteAnimation::Describe(TypeBuilder<ZDESpriteAnimation>& type) {
    using Self = ZDESpriteAnimation;
    type.Name("Game", "Zandrel.Extensions.ZDESpriteAnimation");
    type.Base<ZDBehaviour>();
    type.Event("onEndAnim", &Self::onEndAnim);
    type.Field("spriteRenderer", &Self::spriteRenderer);
    type.Field("sprites", &Self::sprites);
    type.Field("frameSpeed", &Self::frameSpeed);
    type.Field("loop", &Self::loop);
    type.Field("circularPlay", &Self::circularPlay);
    type.Field("playFromStart", &Self::playFromStart);
    type.Field("index", &Self::index);
    type.Field("isPlaying", &Self::isPlaying);
    type.Field("inverse", &Self::inverse);
    type.Method("PlayAnimation", &Self::PlayAnimation);
    type.Method("StopAnimation", &Self::StopAnimation);
    type.Method("ResetAnimation", &Self::ResetAnimation);
    type.Method("StopLooping", &Self::StopLooping);
    type.Method("GoNext", &Self::GoNext);
}
template struct Registered<ZDESpriteAnimation>;
