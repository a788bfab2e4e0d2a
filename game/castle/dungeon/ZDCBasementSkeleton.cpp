#include "game/castle/dungeon/ZDCBasementSkeleton.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"

static Tween SkeletonTurn(float degrees, float speed) {
    return {
        .kind = TweenKind::RotateTo, .to = Vec3{0, 0, degrees}, .speed = speed, .ease = Ease::Linear, .local = true};
}

static Tween SkeletonEyeRoll(const char* name, float turns) {
    return {
        .kind = TweenKind::RotateBy, .to = Vec3{0, 0, turns}, .speed = 75, .ease = Ease::InOutElastic, .name = name};
}

void ZDCBasementSkeleton::Start() {
    delay = skeletonAC ? skeletonAC->Length() : 0;
    Kit::OnTap(this, &ZDCBasementSkeleton::ClickableObject_OnPointerDown);
    ResetAnimation();
}

void ZDCBasementSkeleton::ResetAnimation() {
    Tweens::Start(jawObject,
                  {.to = Vec3{-0.133f, 1.15f, -0.1f}, .speed = 0.5f, .ease = Ease::InOutSine, .local = true});
    Tweens::Start(leftEyeObject, SkeletonTurn(0, 100));
    Tweens::Start(rightEyeObject, SkeletonTurn(0, 100));
    Tweens::Start(rightArmObject, SkeletonTurn(60, 150));
    Tweens::Start(rightHandObject, SkeletonTurn(129, 150));
}

void ZDCBasementSkeleton::ClickableObject_OnPointerDown(Object*, Vec2) {
    animationON = true;
    if (!isPlaying) DancingAnimation();
}

void ZDCBasementSkeleton::DancingAnimation() {
    isPlaying = true;
    Tweens::Start(rightHandObject, SkeletonTurn(100, 200));
    Tween raise = SkeletonTurn(-80, 200);
    raise.then = {this, &ZDCBasementSkeleton::WaveAnimation};
    Tweens::Start(rightArmObject, raise);
    StartRoutine(StopAnimation());
    Kit::PlaySoundAt(*this, skeletonAC);
}

Routine ZDCBasementSkeleton::WaveAnimation() {
    if (!animationON) co_return;
    Tween wave = SkeletonTurn(250, 150);
    wave.loop = TweenLoop::PingPong;
    Tweens::Start(rightArmObject, wave);
    Tweens::Start(jawObject, {.to = Vec3{-0.133f, 1.062f, -0.1f},
                              .speed = 0.4f,
                              .ease = Ease::Linear,
                              .loop = TweenLoop::PingPong,
                              .local = true});
    // Asking for the tween that runs changes nothing, so each roll of an eye begins when the last one has ended.
    while (animationON) {
        Tweens::Start(leftEyeObject, SkeletonEyeRoll("leftEye", -1));
        Tweens::Start(rightEyeObject, SkeletonEyeRoll("rightEye", 1));
        co_await NextFrame();
    }
}

Routine ZDCBasementSkeleton::StopAnimation() {
    co_await Seconds(delay);
    isPlaying = animationON = false;
    ResetAnimation();
}

void ZDCBasementSkeleton::Describe(TypeBuilder<ZDCBasementSkeleton>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBasementSkeleton");
    type.Base<Component>();
    type.Field("skeletonAC", &ZDCBasementSkeleton::skeletonAC);
    type.Field("jawObject", &ZDCBasementSkeleton::jawObject);
    type.Field("leftEyeObject", &ZDCBasementSkeleton::leftEyeObject);
    type.Field("rightEyeObject", &ZDCBasementSkeleton::rightEyeObject);
    type.Field("rightArmObject", &ZDCBasementSkeleton::rightArmObject);
    type.Field("rightHandObject", &ZDCBasementSkeleton::rightHandObject);
    type.Method("ResetAnimation", &ZDCBasementSkeleton::ResetAnimation);
    type.Method("WaveAnimation", &ZDCBasementSkeleton::WaveAnimation);
}
template struct Registered<ZDCBasementSkeleton>;
