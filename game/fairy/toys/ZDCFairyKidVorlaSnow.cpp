#include "game/fairy/toys/ZDCFairyKidVorlaSnow.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyKidVorlaSnow::OnTapped(Object*, Vec2) {
    if (!std::exchange(canCastSnow, false)) return;
    Kit::PlayEffect(vorlaSnow);
    CallLater(&ZDCFairyKidVorlaSnow::CanCastAgain, 10);  // unlike a routine, this goes on while the toy is put away
}

void ZDCFairyKidVorlaSnow::Describe(TypeBuilder<ZDCFairyKidVorlaSnow>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyKidVorlaSnow");
    type.Base<ZDInteractive>();
    type.Field("vorlaSnow", &ZDCFairyKidVorlaSnow::vorlaSnow);
    type.Field("canCastSnow", &ZDCFairyKidVorlaSnow::canCastSnow);
    type.Method("CanCastAgain", &ZDCFairyKidVorlaSnow::CanCastAgain);
}
template struct Registered<ZDCFairyKidVorlaSnow>;
