#include "game/fairy/toys/ZDCFairyTrainSmoke.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyTrainSmoke::OnTapped(Object*, Vec2) {
    isOn = !isOn;
    if (isOn) Kit::PlayEffect(psPos);
    else Kit::StopEffect(psPos);
}

void ZDCFairyTrainSmoke::Describe(TypeBuilder<ZDCFairyTrainSmoke>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTrainSmoke");
    type.Base<ZDInteractive>();
    type.Field("psPos", &ZDCFairyTrainSmoke::psPos);
    type.Field("isOn", &ZDCFairyTrainSmoke::isOn);
}
template struct Registered<ZDCFairyTrainSmoke>;
