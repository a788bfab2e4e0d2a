#include "game/household/lab/ZDEWeight.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDEWeight::Start() {
    Fill(sock);
    sock->OnReceivedObject.Add(this, &ZDEWeight::HandleReceived);
    sock->OnRemovedObject.Add(this, &ZDEWeight::HandleRemoved);
}

void ZDEWeight::HandleReceived(Object*, ZDDraggableObject*) {
    if (!sock->isRestoring) PointAt(Chance().Between(-30.f, 50.f));  // what lay there overnight weighs the same
}

void ZDEWeight::HandleRemoved(Object*, ZDDraggableObject*) { PointAt(0); }

void ZDEWeight::PointAt(float angle) {
    if (Ref<Transform> pointer = rotateThis.GetTarget<Transform>()) pointer->SetAngles({0, 0, angle});
}

void ZDEWeight::Describe(TypeBuilder<ZDEWeight>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEWeight");
    type.Base<ZDBehaviour>();
    type.Field("rotateThis", &ZDEWeight::rotateThis);
}
template struct Registered<ZDEWeight>;
