#include "game/fairy/tree/ZDCFairyTreeCauldronFire.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyTreeCauldronFire::OnPointerDown(Object*, Vec2) {
    onFire = !onFire;
    if (onFire) FireOn();
    else FireOff();
}

void ZDCFairyTreeCauldronFire::FireOn() { Kit::PlayEffect(flamePos); }
void ZDCFairyTreeCauldronFire::FireOff() { Kit::StopEffect(flamePos); }

void ZDCFairyTreeCauldronFire::Describe(TypeBuilder<ZDCFairyTreeCauldronFire>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTreeCauldronFire");
    type.Base<ZDInteractive>();
    type.Field("flamePos", &ZDCFairyTreeCauldronFire::flamePos);
    type.Field("onFire", &ZDCFairyTreeCauldronFire::onFire);
    type.Method("FireOn", &ZDCFairyTreeCauldronFire::FireOn);
    type.Method("FireOff", &ZDCFairyTreeCauldronFire::FireOff);
}
template struct Registered<ZDCFairyTreeCauldronFire>;
