#include "game/fairy/toys/ZDCFairyKidWizardMagic.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/TapLock.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyKidWizardMagic::OnPointerDown(Object*, Vec2) {
    Kit::PlayEffect(psPos);
    Kit::PlayEffect(psPosFire);
    Kit::LockTapsFor(Owner(), 5);
}

void ZDCFairyKidWizardMagic::Describe(TypeBuilder<ZDCFairyKidWizardMagic>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyKidWizardMagic");
    type.Base<ZDInteractive>();
    type.Field("psPos", &ZDCFairyKidWizardMagic::psPos);
    type.Field("psPosFire", &ZDCFairyKidWizardMagic::psPosFire);
}
template struct Registered<ZDCFairyKidWizardMagic>;
