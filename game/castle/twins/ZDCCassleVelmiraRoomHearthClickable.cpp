#include "game/castle/twins/ZDCCassleVelmiraRoomHearthClickable.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "game/kit/Effects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDCCassleVelmiraRoomHearthClickable::Start() { FillFromCildren(heartParticle); }

void ZDCCassleVelmiraRoomHearthClickable::OnPointerDown(Object*, Vec2) { StartRoutine(PlayParticle()); }

Routine ZDCCassleVelmiraRoomHearthClickable::PlayParticle() {
    Kit::RestartEffect(heartParticle);
    co_await Seconds(0.7f);
    Kit::PlaySound(sphereClickSound);
}

void ZDCCassleVelmiraRoomHearthClickable::Describe(TypeBuilder<ZDCCassleVelmiraRoomHearthClickable>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCCassleVelmiraRoomHearthClickable");
    type.Base<ZDInteractive>();
    type.Field("sphereClickSound", &ZDCCassleVelmiraRoomHearthClickable::sphereClickSound);
}
template struct Registered<ZDCCassleVelmiraRoomHearthClickable>;
