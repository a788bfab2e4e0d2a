#include "game/fairy/effects/ZDEPlayParticleSystemOnReceive.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEPlayParticleSystemOnReceive::OnReceivedObject(Object*, ZDDraggableObject*) {
    if (!Socket()->isRestoring) Kit::PlayEffect(psPos);
}

void ZDEPlayParticleSystemOnReceive::Describe(TypeBuilder<ZDEPlayParticleSystemOnReceive>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDEPlayParticleSystemOnReceive");
    type.Base<ZDResponse>();
    type.Field("psPos", &ZDEPlayParticleSystemOnReceive::psPos);
}
template struct Registered<ZDEPlayParticleSystemOnReceive>;
