#include "game/castle/kings/ZDCKingsRoomDoors.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/kit/Sounds.h"

void ZDCKingsRoomDoors::Start() {
    for (const auto& door : {doorLeft, doorRight})
        if (Ref<ZDClickableObject> click = door ? door->Get<ZDClickableObject>() : nullptr)
            click->OnPointerDown.Add(this, &ZDCKingsRoomDoors::ClickableObject_OnPointerDown);
}

void ZDCKingsRoomDoors::ClickableObject_OnPointerDown(Object*, Vec2) { StartRoutine(ParticleSystemAnimation()); }

Routine ZDCKingsRoomDoors::ParticleSystemAnimation() {
    isClosed = !isClosed;
    co_await Seconds(waitTime);
    Kit::PlaySoundAt(*this, isClosed ? kingsRoomSlideOpen : kingsRoomSlideCloses);
    Tween fold{.kind = TweenKind::ScaleTo, .to = Vec3{isClosed ? 0.2f : 1, 1, 1}, .ease = Ease::InOutSine};
    if (doorRight) Tweens::Start(doorRight, fold);
    if (doorLeft) Tweens::Start(doorLeft, fold);
}

void ZDCKingsRoomDoors::Describe(TypeBuilder<ZDCKingsRoomDoors>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKingsRoomDoors");
    type.Base<ZDBehaviour>();
    type.Field("isClosed", &ZDCKingsRoomDoors::isClosed);
    type.Field("kingsRoomSlideCloses", &ZDCKingsRoomDoors::kingsRoomSlideCloses);
    type.Field("kingsRoomSlideOpen", &ZDCKingsRoomDoors::kingsRoomSlideOpen);
    type.Field("doorRight", &ZDCKingsRoomDoors::doorRight);
    type.Field("doorLeft", &ZDCKingsRoomDoors::doorLeft);
    type.Method("ParticleSystemAnimation", &ZDCKingsRoomDoors::ParticleSystemAnimation);
}
template struct Registered<ZDCKingsRoomDoors>;
