#include "game/fairy/tree/ZDCFairyTreeRing.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/kit/TapLock.h"

void ZDCFairyTreeRing::OnPointerDown(Object*, Vec2) { StartRoutine(EnableDisableCollider()); }

Routine ZDCFairyTreeRing::EnableDisableCollider() {
    Kit::TapLock lock(Owner());
    co_await Seconds(2);
}

void ZDCFairyTreeRing::Describe(TypeBuilder<ZDCFairyTreeRing>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyTreeRing");
    type.Base<ZDInteractive>();
}
template struct Registered<ZDCFairyTreeRing>;
