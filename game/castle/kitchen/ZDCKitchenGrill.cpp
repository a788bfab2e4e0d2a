#include "game/castle/kitchen/ZDCKitchenGrill.h"
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Effects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCKitchenGrill::Start() {
    if (FireParticleSystem) sparcles = FireParticleSystem->Owner().Below<ParticleSystem>();
    Kit::StopEffect(FireParticleSystem);
}

void ZDCKitchenGrill::OnPointerDown(Object*, Vec2) {
    isClicked = !isClicked;
    Kit::PlaySoundAt(*this, kitchenWheelOnOff);
    if (isClicked) {
        TurnWheel(-180);
        Kit::PlayEffect(FireParticleSystem);
        if (sparcles) sparcles->Play();
        ac.Loop(*this, kingsRoomCampFireLoop, 0.1f);
    } else {
        TurnWheel(0.1f);
        Kit::StopEffect(FireParticleSystem);
        if (sparcles) sparcles->Stop();
        ac.Stop();
    }
}

void ZDCKitchenGrill::TurnWheel(float angle) {
    if (wheel)
        Tweens::Start(wheel,
                      {.kind = TweenKind::RotateTo, .to = Vec3{0, 0, angle}, .speed = 200, .ease = Ease::InOutSine});
}

void ZDCKitchenGrill::Describe(TypeBuilder<ZDCKitchenGrill>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKitchenGrill");
    type.Base<ZDInteractive>();
    type.Field("kingsRoomCampFireLoop", &ZDCKitchenGrill::kingsRoomCampFireLoop);
    type.Field("kitchenWheelOnOff", &ZDCKitchenGrill::kitchenWheelOnOff);
    type.Field("FireParticleSystem", &ZDCKitchenGrill::FireParticleSystem);
    type.Field("wheel", &ZDCKitchenGrill::wheel);
}
template struct Registered<ZDCKitchenGrill>;
