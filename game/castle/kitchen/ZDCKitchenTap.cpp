#include "game/castle/kitchen/ZDCKitchenTap.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

constexpr float TapWaterDelay = 0.5f;

void ZDCKitchenTap::Start() { Fill(waterFlowParticle); }

void ZDCKitchenTap::OnPointerDown(Object*, Vec2) {
    tapOn = !tapOn;
    StopRoutines();
    StartRoutine(tapOn ? WaterOnAnimation() : WaterOffAnimation());
}

Routine ZDCKitchenTap::WaterOnAnimation() {
    PlayHandleanimationOn(30);
    ac.Loop(*this, bathroomSinkLoop);
    co_await Seconds(TapWaterDelay);
    Kit::PlayEffect(waterFlowParticle);
}

Routine ZDCKitchenTap::WaterOffAnimation() {
    Kit::StopEffect(waterFlowParticle);
    ac.Stop();
    co_await Seconds(TapWaterDelay);
    PlayHandleanimationOn(0);
}

void ZDCKitchenTap::PlayHandleanimationOn(float angle) {
    if (tapHandle)
        Tweens::Start(tapHandle,
                      {.kind = TweenKind::RotateTo, .to = OnlyZ(angle), .speed = 150, .ease = Ease::InOutSine});
}

void ZDCKitchenTap::Describe(TypeBuilder<ZDCKitchenTap>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKitchenTap");
    type.Base<ZDInteractive>();
    type.Field("tapHandle", &ZDCKitchenTap::tapHandle);
    type.Field("bathroomSinkLoop", &ZDCKitchenTap::bathroomSinkLoop);
}
template struct Registered<ZDCKitchenTap>;
