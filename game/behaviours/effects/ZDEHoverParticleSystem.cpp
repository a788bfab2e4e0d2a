#include "game/behaviours/effects/ZDEHoverParticleSystem.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Effects.h"
#include "game/kit/Holders.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEHoverParticleSystem::Start() { FillFromCildren(myPs); }

void ZDEHoverParticleSystem::OnOverSocketDrag(Object*, ZDSocket* socket) {
    if (Kit::IsOfType(socket, mySockets)) Kit::PlayEffect(myPs);
    else Kit::StopEffect(myPs);
}

void ZDEHoverParticleSystem::OnOverSocketExit(Object*, ZDSocket* socket) {
    if (Kit::IsOfType(socket, mySockets)) Kit::StopEffect(myPs);
}

void ZDEHoverParticleSystem::OnPointerUp(Object*, Vec2) { Kit::StopEffect(myPs); }

void ZDEHoverParticleSystem::Describe(TypeBuilder<ZDEHoverParticleSystem>& type) {
    type.Name("Game", "Zandrel.Custom.ZDEHoverParticleSystem");
    type.Base<ZDInteractive>();
    type.Field("mySockets", &ZDEHoverParticleSystem::mySockets);
}
template struct Registered<ZDEHoverParticleSystem>;
