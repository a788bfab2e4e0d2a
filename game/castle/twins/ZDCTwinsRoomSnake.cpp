#include "game/castle/twins/ZDCTwinsRoomSnake.h"
#include <utility>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"

void ZDCTwinsRoomSnake::OnPointerDown(Object*, Vec2) {
    if (isUp) DownSnake();
    else UpSnake();
}

void ZDCTwinsRoomSnake::UpSnake() {
    if (!std::exchange(hasSounded, true)) ac.Play(*this, snakeAppearsSound);
    MoveSnake(-0.5f, 1);
}

void ZDCTwinsRoomSnake::DownSnake() {
    ac.Stop();
    hasSounded = false;
    MoveSnake(-0.9f, 0.8f);
}

void ZDCTwinsRoomSnake::MoveSnake(float height, float size) {
    if (!snake) return;
    isMoving = true;
    Tweens::Start(snake, {.to = Vec3{-0.083f, height, 0}, .speed = 0.5f, .ease = Ease::InOutSine, .local = true});
    Tweens::Start(snake, {.kind = TweenKind::ScaleTo,
                          .to = Vec3{size, size, 1},
                          .speed = 0.4f,
                          .ease = Ease::Linear,
                          .then = {this, &ZDCTwinsRoomSnake::IsUp}});
}

void ZDCTwinsRoomSnake::IsUp() {
    isUp = !isUp;
    isMoving = false;
}

void ZDCTwinsRoomSnake::Describe(TypeBuilder<ZDCTwinsRoomSnake>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCTwinsRoomSnake");
    type.Base<ZDInteractive>();
    type.Field("snake", &ZDCTwinsRoomSnake::snake);
    type.Field("snakeAppearsSound", &ZDCTwinsRoomSnake::snakeAppearsSound);
    type.Method("IsUp", &ZDCTwinsRoomSnake::IsUp);
}
template struct Registered<ZDCTwinsRoomSnake>;
