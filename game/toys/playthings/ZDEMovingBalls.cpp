#include "game/toys/playthings/ZDEMovingBalls.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Blend.h"
#include "game/kit/Maths.h"
#include "game/kit/Rest.h"

namespace {
constexpr float SwingAngle = 45, SwingSeconds = 0.3f;  // each way

void TurnBall(const SpriteRenderer* ball, float angle) {
    if (ball) ball->Place().SetAngles({0, 0, angle});
}
}

void ZDEMovingBalls::Start() {
    if (moveBalls) moveBalls->OnPointerDown.Add(this, &ZDEMovingBalls::HandleTap);
    Kit::RestNowAndBeforeSaves(this, &ZDEMovingBalls::Rest);
}

void ZDEMovingBalls::Rest() {
    Kit::StopShow(*this);
    firstBallMoving = endBallMoving = false;
    stopAnimation = canBeClicked = true;
    TurnBall(firstBall, 0);
    TurnBall(endBall, 0);
}

void ZDEMovingBalls::HandleTap(Object*, Vec2) {
    if (!canBeClicked) return;
    stopAnimation = !stopAnimation;
    if (!firstBallMoving && !endBallMoving) StartRoutine(YSwing(moveBalls->pointerPosition.x < WorldPositionX()));
    canBeClicked = false;
    CallLater(&ZDEMovingBalls::ResetCooldown, static_cast<float>(cooldown));
}

void ZDEMovingBalls::ResetCooldown() { canBeClicked = true; }

Routine ZDEMovingBalls::YSwing(bool isLeft) {
    do {
        Ref<SpriteRenderer> ball = isLeft ? firstBall : endBall;
        bool& isMoving = isLeft ? firstBallMoving : endBallMoving;
        float from = ball ? ball->Place().Angles().z : 0, out = isLeft ? -SwingAngle : SwingAngle;
        isMoving = true;
        for (float t : Kit::Blend(SwingSeconds)) {
            TurnBall(ball, Kit::LerpAngle(from, out, t));
            co_await NextFrame();
        }
        if (!isLeft) isMoving = false;
        for (float t : Kit::Blend(SwingSeconds)) {
            TurnBall(ball, Kit::Lerp(out, 0.f, t));
            co_await NextFrame();
        }
        movingBallSoundAc.Play(*this, movingBallSound);
        isMoving = false;
        isLeft = !isLeft;
    } while (!stopAnimation);
}

void ZDEMovingBalls::Describe(TypeBuilder<ZDEMovingBalls>& type) {
    using Self = ZDEMovingBalls;
    type.Name("Game", "Zandrel.Custom.ZDEMovingBalls");
    type.Base<ZDBehaviour>();
    type.Field("movingBallSound", &Self::movingBallSound);
    type.Field("moveBalls", &Self::moveBalls);
    type.Field("firstBall", &Self::firstBall);
    type.Field("endBall", &Self::endBall);
    type.Field("firstBallMoving", &Self::firstBallMoving);
    type.Field("endBallMoving", &Self::endBallMoving);
    type.Field("stopAnimation", &Self::stopAnimation);
    type.Field("cooldown", &Self::cooldown);
    type.Field("canBeClicked", &Self::canBeClicked);
    type.Method("ResetCooldown", &Self::ResetCooldown);
}
template struct Registered<ZDEMovingBalls>;
