#include "game/fairy/tree/ZDCFairyTreeRing.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/TapLock.h"

void ZDCFairyTreeRing::OnPointerDown(Object*, Vec2) { Kit::LockTapsFor(Owner(), 2); }

void ZDCFairyTreeRing::Describe(TypeBuilder<ZDCFairyTreeRing>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTreeRing");
    type.Base<ZDInteractive>();
}
template struct Registered<ZDCFairyTreeRing>;
