#include "game/fairy/water/ZDCFairyWaterFallAndMill.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDClickableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/fairy/water/WaterWipe.h"
#include "game/kit/Blend.h"
#include "game/kit/Lists.h"
#include "game/kit/TapLock.h"
#include "game/serialization/field/SerializerInput.h"
#include "game/serialization/field/SerializerOutput.h"
#include "game/serialization/field/USerializer.h"

constexpr float MillSeconds = 5;  // to speed up, for each turn, and to run down

void ZDCFairyWaterFallAndMill::Start() {
    if (waterFall && !waterfallSprites.empty()) StartRoutine(WaterFallAnimation());
    dhc->OnPointerDown.Add(this, &ZDCFairyWaterFallAndMill::ZDC_OnPointerDown);
    ZDSharing::Instance().onAfterLoad.Add(this, &ZDCFairyWaterFallAndMill::ZDSharing_OnAfterLoad);
}

void ZDCFairyWaterFallAndMill::Save(USerializer&, SerializerOutput& output) { output.WriteByte(isOn); }

void ZDCFairyWaterFallAndMill::Load(USerializer&, SerializerInput& input) {
    if (input.Left() > 0) isOn = input.ReadByte() != 0;
}

void ZDCFairyWaterFallAndMill::ZDC_OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    SetBoxColliders(false);
    Replace(waterAnimation, isOn ? WaterFallFadeIn() : WaterFallFadeOut());
    StopRoutine(millSound);  // or it would begin after the water has gone
    if (!isOn) return;
    ac1.Loop(*this, sound1);
    millSound = StartRoutine(PlaySound2());
}

void ZDCFairyWaterFallAndMill::ZDSharing_OnAfterLoad() {
    if (!isOn) return;
    SetBoxColliders(false);
    Replace(waterAnimation, WaterFallFadeIn());
}

void ZDCFairyWaterFallAndMill::SetBoxColliders(bool value) {
    locks.clear();
    if (!value) locks = Kit::LockBoxesBelow(Owner());
}

void ZDCFairyWaterFallAndMill::Replace(RoutineHandle& running, Routine next) {
    StopRoutine(running);
    running = StartRoutine(std::move(next));
}

float ZDCFairyWaterFallAndMill::WheelAngle() const { return waterWheel ? waterWheel->Angles().z : 0; }

void ZDCFairyWaterFallAndMill::TurnWheelTo(float angle) {
    if (waterWheel) waterWheel->SetAngles({0, 0, angle});
}

Routine ZDCFairyWaterFallAndMill::WaterFallAnimation() {
    for (int frame = 0;; frame = Kit::Wrapped(frame + 1, Kit::Count(waterfallSprites))) {
        waterFall->sprite = Kit::At(waterfallSprites, frame);
        co_await Seconds(animationWait);
    }
}

Routine ZDCFairyWaterFallAndMill::WaterFallFadeIn() {
    for (WaterWipe wipe(WaterWipe::FallIn, waterFall, waterFallEnd, minMaxY); wipe.Step();) {
        if (bubbles && wipe.Progress() > 0.5f) bubbles->Play();
        co_await NextFrame();
    }
    SetBoxColliders(true);
    Replace(waterWheelAnimation, WaterWheelRotation());
}

Routine ZDCFairyWaterFallAndMill::WaterFallFadeOut() {
    Replace(waterWheelAnimation, StopWheelRotation());
    for (WaterWipe wipe(WaterWipe::RunOut, waterFall, waterFallEnd, minMaxY); wipe.Step();) co_await NextFrame();
    ac1.Stop();
    if (bubbles) bubbles->Stop();
    co_await Seconds(3.4f);
    ac2.Stop();
}

Routine ZDCFairyWaterFallAndMill::PlaySound2() {
    co_await Seconds(2);
    ac2.Loop(*this, sound2);
}

Routine ZDCFairyWaterFallAndMill::WaterWheelRotation() {
    float begin = WheelAngle();
    for (float t : Kit::Blend(MillSeconds, Ease::InQuad)) {
        TurnWheelTo(begin + 180 * t);
        co_await NextFrame();
    }
    for (;;) {
        TurnWheelTo(WheelAngle() + 359 / MillSeconds * Clock::FrameTime);
        co_await NextFrame();
    }
}

Routine ZDCFairyWaterFallAndMill::StopWheelRotation() {
    float begin = WheelAngle();
    for (float t : Kit::Blend(MillSeconds)) {
        TurnWheelTo(begin + 180 * t * (2 - t));
        co_await NextFrame();
    }
    SetBoxColliders(true);
}

void ZDCFairyWaterFallAndMill::Describe(TypeBuilder<ZDCFairyWaterFallAndMill>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyWaterFallAndMill");
    type.Base<StaticSaverBase>();
    type.Field("isOn", &ZDCFairyWaterFallAndMill::isOn);
    type.Field("waterFall", &ZDCFairyWaterFallAndMill::waterFall);
    type.Field("waterfallSprites", &ZDCFairyWaterFallAndMill::waterfallSprites);
    type.Field("animationWait", &ZDCFairyWaterFallAndMill::animationWait);
    type.Field("sound1", &ZDCFairyWaterFallAndMill::sound1);
    type.Field("sound2", &ZDCFairyWaterFallAndMill::sound2);
    type.Field("dhc", &ZDCFairyWaterFallAndMill::dhc);
    type.Field("bubbles", &ZDCFairyWaterFallAndMill::bubbles);
    type.Field("waterWheel", &ZDCFairyWaterFallAndMill::waterWheel);
    type.Field("waterFallEnd", &ZDCFairyWaterFallAndMill::waterFallEnd);
    type.Field("minMaxY", &ZDCFairyWaterFallAndMill::minMaxY);
}
template struct Registered<ZDCFairyWaterFallAndMill>;
