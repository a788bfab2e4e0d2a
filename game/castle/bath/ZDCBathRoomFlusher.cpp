#include "game/castle/bath/ZDCBathRoomFlusher.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Sounds.h"

void ZDCBathRoomFlusher::OnPointerDown(Object*, Vec2) {
    Kit::PlaySoundAt(*this, acCleaner);
    Kit::PlaySoundAt(*this, acDischargeWater);
    if (!thisObject) return;
    Tweens::Start(thisObject, {.kind = TweenKind::ScaleTo, .to = Vec3{1, 1.1f, 1}, .time = 0.3f, .ease = Ease::Linear});
    Tweens::Start(thisObject,
                  {.kind = TweenKind::ScaleTo, .to = Vec3{1, 1, 1}, .time = 0.3f, .delay = 0.3f, .ease = Ease::Linear});
}

void ZDCBathRoomFlusher::Describe(TypeBuilder<ZDCBathRoomFlusher>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBathRoomFlusher");
    type.Base<ZDInteractive>();
    type.Field("thisObject", &ZDCBathRoomFlusher::thisObject);
    type.Field("acCleaner", &ZDCBathRoomFlusher::acCleaner);
    type.Field("acDischargeWater", &ZDCBathRoomFlusher::acDischargeWater);
}
template struct Registered<ZDCBathRoomFlusher>;
