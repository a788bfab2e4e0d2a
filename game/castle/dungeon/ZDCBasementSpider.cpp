#include "game/castle/dungeon/ZDCBasementSpider.h"
#include <cmath>
#include <numbers>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/castle/dungeon/ZDCBasementSpiders.h"
#include "game/kit/Lists.h"
#include "game/kit/Taps.h"

constexpr float SpiderHidesSeconds = 5;

static float SpiderPause() { return Chance().Between(0.5f, 5.f); }

void ZDCBasementSpider::Start() {
    Kit::OnTap(this, &ZDCBasementSpider::ClickableObject_OnPointerDown);
    StartRoutine(SpidersMoves());
}

void ZDCBasementSpider::DoLookAt(Vec3 target, float rotationOffSet) {
    Vec3 way = target - Place().Position();
    float degrees = way.Length() > 1e-5f ? std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float> : 0;
    Place().SetAngles({0, 0, degrees - rotationOffSet});
}

void ZDCBasementSpider::WalkTo(Vec3 target, MethodCall onArrival) {
    DoLookAt(target, 270);
    if (spidersInstance) spidersInstance->Moves();
    Tweens::Start(&Owner(), {.to = target, .speed = 1, .ease = Ease::Linear, .local = true, .then = onArrival});
}

void ZDCBasementSpider::StopAnimation() {
    if (spidersInstance) spidersInstance->StopMoves();
}

Routine ZDCBasementSpider::SpidersMoves() {
    while (isMoving) {
        Ref<SceneObject> point = Kit::AnyOf(onRight ? rightGMPosition : leftgGMPosition);
        if (point) WalkTo(point->Place().Position(), {this, &ZDCBasementSpider::StopAnimation});
        co_await Seconds(SpiderPause());
    }
}

void ZDCBasementSpider::ClickableObject_OnPointerDown(Object*, Vec2) {
    if (isMovingUp) return;
    isMovingUp = true;
    isMoving = false;
    Tweens::Stop(&Owner());
    StopAnimation();
    StartRoutine(MoveUp());
}

Routine ZDCBasementSpider::MoveUp() {
    co_await Seconds(SpiderPause());
    if (onRight) WalkTo(rightTopPozition, {this, &ZDCBasementSpider::MoveUpRight});
    else WalkTo(leftTopPozition, {this, &ZDCBasementSpider::MoveUpLeft});
    audioController.Play(*this, spiderRunAway);
}

Routine ZDCBasementSpider::MoveUpRight() {
    StopAnimation();
    Place().SetPosition(leftTopPozition);
    co_await Seconds(SpiderHidesSeconds);
    audioController.Stop();
    ChangeSides();
}

Routine ZDCBasementSpider::MoveUpLeft() {
    StopAnimation();
    audioController.Stop();
    Place().SetPosition(rightTopPozition);
    co_await Seconds(SpiderHidesSeconds);
    ChangeSides();
}

void ZDCBasementSpider::ChangeSides() {
    onRight = !onRight;
    isMoving = true;
    isMovingUp = false;
    StartRoutine(SpidersMoves());
}

void ZDCBasementSpider::Describe(TypeBuilder<ZDCBasementSpider>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCBasementSpider");
    type.Base<Component>();
    type.Field("spiderRunAway", &ZDCBasementSpider::spiderRunAway);
    type.Field("rightGMPosition", &ZDCBasementSpider::rightGMPosition);
    type.Field("leftgGMPosition", &ZDCBasementSpider::leftgGMPosition);
    type.Field("spidersInstance", &ZDCBasementSpider::spidersInstance);
    type.Method("StopAnimation", &ZDCBasementSpider::StopAnimation);
    type.Method("MoveUpRight", &ZDCBasementSpider::MoveUpRight);
    type.Method("MoveUpLeft", &ZDCBasementSpider::MoveUpLeft);
}
template struct Registered<ZDCBasementSpider>;
