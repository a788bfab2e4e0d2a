#include "game/castle/balcony/ZDCBalconyBell.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Taps.h"

constexpr float BellSwingSeconds = 0.7f;

void ZDCBalconyBell::Start() { Kit::OnTap(this, &ZDCBalconyBell::ClickableObject_OnPointerDown); }

void ZDCBalconyBell::ClickableObject_OnPointerDown(Object*, Vec2) {
    if (!ballObject || !bell) return;
    isPlaying = !isPlaying;
    if (isPlaying) {
        audioController.Loop(*this, aCBells);
        ballPosition = ballObject->Place().Position();
        return BellAnimation();
    }
    audioController.Stop();
    Tweens::Stop(ballObject);
    Tweens::Stop(bell);
    bell->Place().SetAngles({});
    ballObject->Place().SetPosition(ballPosition);
}

void ZDCBalconyBell::BellAnimation() {
    Tweens::Start(ballObject,
                  {.to = Vec3{0.055f, -0.24f, -0.01f}, .time = BellSwingSeconds, .ease = Ease::Linear, .local = true});
    Tweens::Start(bell, {.kind = TweenKind::RotateTo,
                         .to = Vec3{0, 0, 20},
                         .time = BellSwingSeconds,
                         .ease = Ease::Linear,
                         .local = true,
                         .then = {this, &ZDCBalconyBell::BellAnimationReturn}});
}

void ZDCBalconyBell::BellAnimationReturn() {
    Tweens::Start(ballObject, {.to = Vec3{-0.055f, -0.24f, -0.01f},
                               .time = BellSwingSeconds,
                               .delay = 0.03f,
                               .ease = Ease::Linear,
                               .loop = TweenLoop::PingPong,
                               .local = true});
    Tweens::Start(bell, {.kind = TweenKind::RotateTo,
                         .to = Vec3{0, 0, -20},
                         .time = BellSwingSeconds,
                         .delay = 0.04f,
                         .ease = Ease::Linear,
                         .local = true,
                         .then = {this, &ZDCBalconyBell::BellAnimation}});
}

void ZDCBalconyBell::Describe(TypeBuilder<ZDCBalconyBell>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBalconyBell");
    type.Base<Component>();
    type.Field("aCBells", &ZDCBalconyBell::aCBells);
    type.Field("ballObject", &ZDCBalconyBell::ballObject);
    type.Field("bell", &ZDCBalconyBell::bell);
    type.Method("BellAnimation", &ZDCBalconyBell::BellAnimation);
    type.Method("BellAnimationReturn", &ZDCBalconyBell::BellAnimationReturn);
}
template struct Registered<ZDCBalconyBell>;
