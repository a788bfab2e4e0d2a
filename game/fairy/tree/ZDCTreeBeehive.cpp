#include "game/fairy/tree/ZDCTreeBeehive.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "game/kit/Effects.h"
#include "game/kit/TapLock.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCTreeBeehive::Start() { FillFromCildren(psPos); }

void ZDCTreeBeehive::OnPointerDown(Object*, Vec2) { Kit::PlayEffect(psPos); }

Routine ZDCTreeBeehive::EnableDisableCollider() {
    Kit::TapLock lock(Owner());
    co_await Seconds(5);
}

void ZDCTreeBeehive::Describe(TypeBuilder<ZDCTreeBeehive>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCTreeBeehive");
    type.Base<ZDInteractive>();
    type.Field("psPos", &ZDCTreeBeehive::psPos);
}
template struct Registered<ZDCTreeBeehive>;
