#include "game/fairy/toys/ZDCFairyKidStatutNotes.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/TapLock.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCFairyKidStatutNotes::OnPointerDown(Object*, Vec2) {
    Kit::PlayEffect(psPos);
    Kit::LockTapsFor(Owner(), 5);
}

void ZDCFairyKidStatutNotes::Describe(TypeBuilder<ZDCFairyKidStatutNotes>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyKidStatutNotes");
    type.Base<ZDInteractive>();
    type.Field("psPos", &ZDCFairyKidStatutNotes::psPos);
}
template struct Registered<ZDCFairyKidStatutNotes>;
