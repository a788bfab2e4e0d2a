#include "game/fairy/toys/ZDCFairyKidPearlGlow.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/TapLock.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyKidPearlGlow::OnPointerDown(Object*, Vec2) {
    Kit::PlayEffect(psPos);
    Kit::LockTapsFor(Owner(), 3);
}

void ZDCFairyKidPearlGlow::OnPointerUp(Object*, Vec2) { Kit::StopEffect(psPos); }

void ZDCFairyKidPearlGlow::Describe(TypeBuilder<ZDCFairyKidPearlGlow>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyKidPearlGlow");
    type.Base<ZDInteractive>();
    type.Field("psPos", &ZDCFairyKidPearlGlow::psPos);
}
template struct Registered<ZDCFairyKidPearlGlow>;
