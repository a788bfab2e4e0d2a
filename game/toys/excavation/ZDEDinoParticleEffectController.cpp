#include "game/toys/excavation/ZDEDinoParticleEffectController.h"
#include <utility>
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Effects.h"
#include "game/kit/Sounds.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"
#include "game/menus/currency/Joys.h"

void ZDEDinoParticleEffectController::Start() {
    if (!dinoSocket) return;
    dinoSocket->OnReceivedObject.Add(this, &ZDEDinoParticleEffectController::HandleReceived);
    dinoSocket->OnRemovedObject.Add(this, &ZDEDinoParticleEffectController::HandleRemoved);
}

void ZDEDinoParticleEffectController::HandleReceived(Object*, ZDDraggableObject*) {
    if (dinoSocket->isRestoring || dinoSocket->Count() != dinoSocket->maxAcceptedItems) return;
    if (Ref<SceneObject> holder = particleParent.Target())
        Kit::RestartEffect(holder->Below<ZDEInstantiateParticleSystem>());
    Transform* exhibit = Place().Parent() ? Place().Parent()->Parent() : nullptr;
    Kit::PlaySoundAt(exhibit ? *exhibit : Place(), healSound);
    if (!std::exchange(isRewarded, true)) Joys::Celebrate(WorldPosition());
}

void ZDEDinoParticleEffectController::HandleRemoved(Object*, ZDDraggableObject*) {
    if (dinoSocket->Count() == 0) isRewarded = false;
}

void ZDEDinoParticleEffectController::Describe(TypeBuilder<ZDEDinoParticleEffectController>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEDinoParticleEffectController");
    type.Base<ZDBehaviour>();
    type.Field("particleParent", &ZDEDinoParticleEffectController::particleParent);
    type.Field("dinoSocket", &ZDEDinoParticleEffectController::dinoSocket);
    type.Field("healSound", &ZDEDinoParticleEffectController::healSound);
    type.Field("isRewarded", &ZDEDinoParticleEffectController::isRewarded);
}
template struct Registered<ZDEDinoParticleEffectController>;
