#include "game/village/shop/ZDCVillageOnClickMoveBy.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/kit/Taps.h"

void ZDCVillageOnClickMoveBy::Start() {
    if (!objectToMove) objectToMove = &Owner();
    if (time == 0) time = 1;
    Kit::OnTap(this, &ZDCVillageOnClickMoveBy::HandlePointerDown);
}

void ZDCVillageOnClickMoveBy::HandlePointerDown(Object*, Vec2) {
    if (!objectToMove) return;
    Transform& moved = objectToMove->Place();
    // A move that interrupts another counts from that one's goal, or quick taps would walk the object away.
    if (Clock::Reached(arrival)) goal = moved.WorldPosition();
    goal = goal + moved.WorldRotation() * Vec3{value * (isOn ? -1.f : 1.f), 0};
    arrival = Clock::Now() + time;
    isOn = isToggle && !isOn;
    Tweens::Start(objectToMove, {.to = goal, .time = time});
}

void ZDCVillageOnClickMoveBy::Describe(TypeBuilder<ZDCVillageOnClickMoveBy>& type) {
    type.Name("Game", "Zandrel.Custom.Village.ZDCVillageOnClickMoveBy");
    type.Base<ZDBehaviour>();
    type.Field("value", &ZDCVillageOnClickMoveBy::value);
    type.Field("objectToMove", &ZDCVillageOnClickMoveBy::objectToMove);
    type.Field("time", &ZDCVillageOnClickMoveBy::time);
    type.Field("isToggle", &ZDCVillageOnClickMoveBy::isToggle);
}
template struct Registered<ZDCVillageOnClickMoveBy>;
