#include "game/characters/hands/ZDETwoHandObject.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

static Ref<ZDSocket> OtherHand(const ZDSocket* hand) {
    Ref<ZDECharacterController> doll = hand->Owner().Above<ZDECharacterController>();
    if (!doll) return nullptr;
    const CharacterSocketData& body = doll->socketData;
    return hand == body.leftHand.Get() ? body.rightHand : hand == body.rightHand.Get() ? body.leftHand : nullptr;
}

void ZDETwoHandObject::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    OpenOtherHand();
    otherHand = OtherHand(socket);
    if (!otherHand) return;
    if (otherHand->KeepFree(true)) closed = otherHand->Collider()->Lock();
    otherHand->DiscardThings();
}

void ZDETwoHandObject::OnRemovedFromSocket(Object*, ZDSocket*) { OpenOtherHand(); }

void ZDETwoHandObject::OnDestroyed() {
    ZDInteractive::OnDestroyed();
    OpenOtherHand();
}

void ZDETwoHandObject::OpenOtherHand() {
    if (otherHand) otherHand->KeepFree(false);
    otherHand = nullptr;
    closed = {};
}

void ZDETwoHandObject::Describe(TypeBuilder<ZDETwoHandObject>& type) {
    type.Name("Game", "Zandrel.Custom.ZDETwoHandObject");
    type.Base<ZDInteractive>();
}
template struct Registered<ZDETwoHandObject>;
