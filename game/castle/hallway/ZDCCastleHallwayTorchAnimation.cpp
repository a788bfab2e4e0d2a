#include "game/castle/hallway/ZDCCastleHallwayTorchAnimation.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/Sounds.h"
#include "game/kit/Taps.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCCastleHallwayTorchAnimation::Start() {
    Kit::OnTap(this, &ZDCCastleHallwayTorchAnimation::ClickableObject_OnPointerDown);
    Kit::StopEffect(particleSystem);
}

void ZDCCastleHallwayTorchAnimation::ClickableObject_OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    if (isOn) {
        Kit::PlayEffect(particleSystem);
        fireLoopSound.Loop(*this, hallwayFireTourchLoop, 0.5f);
    } else {
        fireLoopSound.Stop();
        Kit::StopEffect(particleSystem);
    }
    Kit::PlaySoundAt(*this, hallwayFireTorchLoopOnOff);
}

void ZDCCastleHallwayTorchAnimation::Describe(TypeBuilder<ZDCCastleHallwayTorchAnimation>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCastleHallwayTorchAnimation");
    type.Base<Component>();
    type.Field("isOn", &ZDCCastleHallwayTorchAnimation::isOn);
    type.Field("particleSystem", &ZDCCastleHallwayTorchAnimation::particleSystem);
    type.Field("hallwayFireTourchLoop", &ZDCCastleHallwayTorchAnimation::hallwayFireTourchLoop);
    type.Field("hallwayFireTorchLoopOnOff", &ZDCCastleHallwayTorchAnimation::hallwayFireTorchLoopOnOff);
}
template struct Registered<ZDCCastleHallwayTorchAnimation>;
