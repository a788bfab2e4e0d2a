#include "game/fairy/water/ZDCFairyWaterFallAnimation.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/fairy/water/WaterWipe.h"
#include "game/kit/Lists.h"
#include "game/kit/TapLock.h"
#include "game/serialization/field/SerializerInput.h"
#include "game/serialization/field/SerializerOutput.h"
#include "game/serialization/field/USerializer.h"

void ZDCFairyWaterFallAnimation::Start() {
    if (waterFall && !waterfallSprites.empty()) StartRoutine(WaterFallAnimation());
    if (zdc) zdc->OnPointerDown.Add(this, &ZDCFairyWaterFallAnimation::ZDC_OnPointerDown);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCFairyWaterFallAnimation::ZDSharing_OnAfterLoad);
}

void ZDCFairyWaterFallAnimation::Save(USerializer&, SerializerOutput& output) { output.WriteByte(isOn); }

void ZDCFairyWaterFallAnimation::Load(USerializer&, SerializerInput& input) {
    if (input.Left() > 0) isOn = input.ReadByte() != 0;
}

void ZDCFairyWaterFallAnimation::ZDC_OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    Switch();
    if (isOn) {
        ac1.Play(*this, sound1);
        ac3.Loop(*this, sound3);
    } else {
        ac2.Play(*this, sound2);
        StartRoutine(DisableWaterFallSound());
    }
}

void ZDCFairyWaterFallAnimation::ZDSharing_OnAfterLoad() {
    if (isOn) Switch();
}

void ZDCFairyWaterFallAnimation::Switch() {
    StopRoutine(switching);  // a resume may come in the middle of one
    SetBoxColliders(false);
    switching = StartRoutine(WaterFallFade());
}

void ZDCFairyWaterFallAnimation::SetBoxColliders(bool value) {
    locks.clear();
    if (!value) locks = Kit::LockBoxesBelow(Owner());
}

Routine ZDCFairyWaterFallAnimation::WaterFallAnimation() {
    for (int frame = 0;; frame = Kit::Wrapped(frame + 1, Kit::Count(waterfallSprites))) {
        waterFall->sprite = Kit::At(waterfallSprites, frame);
        co_await Seconds(animationWait);
    }
}

Routine ZDCFairyWaterFallAnimation::WaterFallFade() {
    WaterWipe wipe(isOn ? WaterWipe::FallIn : WaterWipe::RunOut, waterFall, waterFallEnd, minMaxY);
    while (wipe.Step()) co_await NextFrame();
    SetBoxColliders(true);
}

Routine ZDCFairyWaterFallAnimation::DisableWaterFallSound() {
    co_await Seconds(0.7f);
    ac3.Stop();
}

void ZDCFairyWaterFallAnimation::Describe(TypeBuilder<ZDCFairyWaterFallAnimation>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyWaterFallAnimation");
    type.Base<StaticSaverBase>();
    type.Field("isOn", &ZDCFairyWaterFallAnimation::isOn);
    type.Field("waterFall", &ZDCFairyWaterFallAnimation::waterFall);
    type.Field("waterFallEnd", &ZDCFairyWaterFallAnimation::waterFallEnd);
    type.Field("waterfallSprites", &ZDCFairyWaterFallAnimation::waterfallSprites);
    type.Field("animationWait", &ZDCFairyWaterFallAnimation::animationWait);
    type.Field("minMaxY", &ZDCFairyWaterFallAnimation::minMaxY);
    type.Field("zdc", &ZDCFairyWaterFallAnimation::zdc);
    type.Field("sound1", &ZDCFairyWaterFallAnimation::sound1);
    type.Field("sound2", &ZDCFairyWaterFallAnimation::sound2);
    type.Field("sound3", &ZDCFairyWaterFallAnimation::sound3);
}
template struct Registered<ZDCFairyWaterFallAnimation>;
