#include "game/wizard/grotto/ZDCWizardToiletFlushj.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Transform.h"
#include "game/kit/Blend.h"
#include "game/kit/Effects.h"
#include "game/kit/Maths.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

constexpr float ToiletWaterResting = -31999.94f, ToiletWaterDrained = -32000, ToiletWaterRefilled = -31999.93f;

void ZDCWizardToiletFlushj::Start() {
    FillFromCildren(psPos);
    charScoketBc2d->SetEnabled(true);
    SetWaterDepth(ToiletWaterResting);
}

void ZDCWizardToiletFlushj::FlushTheToilet() {
    Kit::PlaySoundAt(*this, flushSound);
    Kit::RestartEffect(psPos);
    StartRoutine(WaterFallFadeOut());
}

Routine ZDCWizardToiletFlushj::WaterFallFadeOut() {
    ColliderLock seat = charScoketBc2d->Lock();
    co_await Seconds(0.25f);
    for (float t : Kit::Blend(1.5f)) {
        SetWaterDepth(Kit::Mix(ToiletWaterResting, ToiletWaterDrained, t));
        co_await NextFrame();
    }
    co_await WaterFallFadeIn();
}

Routine ZDCWizardToiletFlushj::WaterFallFadeIn() {
    for (float t : Kit::Blend(2)) {
        SetWaterDepth(Kit::Mix(ToiletWaterDrained, ToiletWaterRefilled, t));
        co_await NextFrame();
    }
}

void ZDCWizardToiletFlushj::SetWaterDepth(float z) {
    Vec3 place = waterSprite->Position();
    waterSprite->SetPosition({place.x, place.y, z});
    waterSprite->SetAngles({-5, 0, waterSprite->Angles().z});
}

void ZDCWizardToiletFlushj::Describe(TypeBuilder<ZDCWizardToiletFlushj>& type) {
    type.Name("Game", "Zandrel.Custom.Wizard.ZDCWizardToiletFlushj");
    type.Base<ZDBehaviour>();
    type.Field("waterSprite", &ZDCWizardToiletFlushj::waterSprite);
    type.Field("charScoketBc2d", &ZDCWizardToiletFlushj::charScoketBc2d);
    type.Field("flushSound", &ZDCWizardToiletFlushj::flushSound);
    type.Method("FlushTheToilet", &ZDCWizardToiletFlushj::FlushTheToilet);
}
template struct Registered<ZDCWizardToiletFlushj>;
