#include "game/fairy/store/ZDCFairyStoreLightLamp.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyStoreLightLamp::Start() { isOn = false; }

void ZDCFairyStoreLightLamp::OnPointerDown(Object*, Vec2) {
    isOn = !isOn;
    if (isOn) {
        Kit::PlayEffect(psPos);
        ac.Play(*this, soundOn);
    } else {
        Kit::StopEffect(psPos);
        ac2.Play(*this, soundOff);
    }
}

void ZDCFairyStoreLightLamp::Describe(TypeBuilder<ZDCFairyStoreLightLamp>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyStoreLightLamp");
    type.Base<ZDInteractive>();
    type.Field("psPos", &ZDCFairyStoreLightLamp::psPos);
    type.Field("soundOn", &ZDCFairyStoreLightLamp::soundOn);
    type.Field("soundOff", &ZDCFairyStoreLightLamp::soundOff);
    type.Field("isOn", &ZDCFairyStoreLightLamp::isOn);
}
template struct Registered<ZDCFairyStoreLightLamp>;
