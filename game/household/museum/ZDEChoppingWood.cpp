#include "game/household/museum/ZDEChoppingWood.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/museum/ZDECookHam.h"
#include "game/household/museum/ZDEMuseumMakeFire.h"
#include "game/kit/Effects.h"
#include "game/kit/ZDEInstantiateParticleSystem.h"

void ZDEChoppingWood::Wake() {
    ZDInteractive::Wake();
    Draggable()->socketIgnoreInterogations.Add(this, &ZDEChoppingWood::FireIsOn);
    Draggable()->OnDestroyEvent.Add(this, &ZDEChoppingWood::HandleLeavesPlay);
}

void ZDEChoppingWood::Start() {
    if (!hasBeenChoppped) SetActive(false);
}

bool ZDEChoppingWood::IsFirePlace(ZDSocket* socket) const {
    return socket->HasTag(fireSocket) && ZDEMuseumMakeFire::HasSimpleSensitiveTarget(socket);
}

bool ZDEChoppingWood::CanEnterInSocket(ZDSocket* socket) { return Draggable()->ContainsSocketTag(socket->socketTag); }

bool ZDEChoppingWood::FireIsOn(ZDSocket* socket) {
    Ref<ZDECookHam> roast = IsFirePlace(socket) ? socket->Owner().Above<ZDECookHam>() : nullptr;
    return roast ? !roast->IsBurning() : !CanEnterInSocket(socket);
}

void ZDEChoppingWood::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (!IsFirePlace(socket)) return;
    if (Ref<SceneObject> holder = particle.Target()) Kit::RestartEffect(holder->Below<ZDEInstantiateParticleSystem>());
    Draggable()->DestroyMe();
}

void ZDEChoppingWood::HandleLeavesPlay(Object*) {
    Ref<SceneObject> whole = log.Target();
    if (!whole) return;
    hasBeenChoppped = false;
    SetActive(false);
    Place().SetParent(&whole->Place());
    SetWorldPosition({Draggable()->startXPos, Draggable()->startYPos});
    whole->SetActive(true);
}

void ZDEChoppingWood::Describe(TypeBuilder<ZDEChoppingWood>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEChoppingWood");
    type.Base<ZDInteractive>();
    type.Field("fireSocket", &ZDEChoppingWood::fireSocket);
    type.Field("hasBeenChoppped", &ZDEChoppingWood::hasBeenChoppped);
    type.Field("particle", &ZDEChoppingWood::particle);
    type.Field("log", &ZDEChoppingWood::log);
}
template struct Registered<ZDEChoppingWood>;
