#include "game/castle/bath/ZDCBathRoomWheel.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/castle/bath/ZDCBathRoomWaterfall.h"
#include "game/kit/Sounds.h"

void ZDCBathRoomWheel::OnPointerDown(Object*, Vec2) {
    isPlaying = !isPlaying;
    Kit::PlaySoundAt(*this, wheelSound);
    if (wheelObject)
        Tweens::Start(wheelObject, {.kind = TweenKind::RotateTo,
                                    .to = Vec3{0, 0, isPlaying ? 100.f : -100.f},
                                    .time = 0.5f,
                                    .ease = Ease::InBack});
    if (!waterfall) return;
    if (isPlaying) waterfall->PlayWaterfall();
    else waterfall->StopWaterfall();
}

void ZDCBathRoomWheel::Describe(TypeBuilder<ZDCBathRoomWheel>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBathRoomWheel");
    type.Base<ZDInteractive>();
    type.Field("wheelSound", &ZDCBathRoomWheel::wheelSound);
    type.Field("wheelObject", &ZDCBathRoomWheel::wheelObject);
    type.Field("waterfall", &ZDCBathRoomWheel::waterfall);
    type.Field("isPlaying", &ZDCBathRoomWheel::isPlaying);
}
template struct Registered<ZDCBathRoomWheel>;
