#include "game/castle/kings/ZDCGenericOnOffLights.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

void ZDCGenericOnOffLights::OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    Kit::Show(lightGoOn, isOn);
    Kit::Show(lightGoOff, !isOn);
    Kit::PlaySoundAt(*this, isOn ? lampon : lampOff);
}

void ZDCGenericOnOffLights::Describe(TypeBuilder<ZDCGenericOnOffLights>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCGenericOnOffLights");
    type.Base<ZDInteractive>();
    type.Field("isOn", &ZDCGenericOnOffLights::isOn);
    type.Field("lightGoOn", &ZDCGenericOnOffLights::lightGoOn);
    type.Field("lightGoOff", &ZDCGenericOnOffLights::lightGoOff);
    type.Field("lampOff", &ZDCGenericOnOffLights::lampOff);
    type.Field("lampon", &ZDCGenericOnOffLights::lampon);
}
template struct Registered<ZDCGenericOnOffLights>;
