#include "game/castle/twins/ZDCTwinsRoomFish.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"

void ZDCTwinsRoomFish::Start() {
    isRight = !redFish;
    MoveFish();
}

void ZDCTwinsRoomFish::MoveFish() {
    if (isRight) GoLeft();
    else GoRight();
}

void ZDCTwinsRoomFish::GoLeft() { SwimTo(0, &ZDCTwinsRoomFish::CalculateFalseLeft); }
void ZDCTwinsRoomFish::GoRight() { SwimTo(0.8f, &ZDCTwinsRoomFish::CalculateFalseRight); }

void ZDCTwinsRoomFish::SwimTo(float x, void (ZDCTwinsRoomFish::*onArrival)()) {
    float yValue = Chance().Between(0.f, 0.45f);
    Tweens::Start(
        &Owner(),
        {.to = Vec3{x, yValue, 0}, .speed = speed, .ease = Ease::InOutSine, .local = true, .then = {this, onArrival}});
}

void ZDCTwinsRoomFish::CalculateFalseLeft() {
    isRight = false;
    FlipFish(false);
    MoveFish();
}

void ZDCTwinsRoomFish::CalculateFalseRight() {
    isRight = true;
    FlipFish(true);
    MoveFish();
}

void ZDCTwinsRoomFish::FlipFish(bool flipLeft) {
    if (Ref<SpriteRenderer> fishSprite = Owner().Get<SpriteRenderer>()) fishSprite->flipX = flipLeft;
}

void ZDCTwinsRoomFish::IncreaseSpeed() {
    speed = 3;
    StopRoutines();
    StartRoutine(YCalmDown());
}

Routine ZDCTwinsRoomFish::YCalmDown() {
    while (speed > speed0 + 0.001f) {
        co_await NextFrame();
        speed -= (speed - speed0) * 0.1f;
    }
    speed = speed0;
}

void ZDCTwinsRoomFish::Describe(TypeBuilder<ZDCTwinsRoomFish>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCTwinsRoomFish");
    type.Base<ZDBehaviour>();
    type.Field("redFish", &ZDCTwinsRoomFish::redFish);
    type.Method("CalculateFalseLeft", &ZDCTwinsRoomFish::CalculateFalseLeft);
    type.Method("CalculateFalseRight", &ZDCTwinsRoomFish::CalculateFalseRight);
    type.Method("IncreaseSpeed", &ZDCTwinsRoomFish::IncreaseSpeed);
    type.Method("FlipFish", &ZDCTwinsRoomFish::FlipFish);
}
template struct Registered<ZDCTwinsRoomFish>;
