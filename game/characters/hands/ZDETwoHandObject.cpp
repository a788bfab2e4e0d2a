#include "game/characters/hands/ZDETwoHandObject.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDETwoHandObject::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    OpenOtherHand();
    Ref<ZDECharacterController> doll = socket->Owner().Above<ZDECharacterController>();
    if (!doll) return;
    const CharacterSocketData& body = doll->socketData;
    if (socket == body.leftHand.Get()) otherHand = body.rightHand;
    if (socket == body.rightHand.Get()) otherHand = body.leftHand;
    if (!otherHand) return;
    closed = otherHand->Collider()->Lock();
    otherHand->CanReceive.Add(this, &ZDETwoHandObject::MayReceive);
    otherHand->DiscardAll();
}

// A second finger may let go over the other hand in the same frame, before it finds that closed.
bool ZDETwoHandObject::MayReceive(ZDSocket*, ZDDraggableObject* thing) { return &thing->Owner() == &Owner(); }

void ZDETwoHandObject::OnRemovedFromSocket(Object*, ZDSocket*) { OpenOtherHand(); }

void ZDETwoHandObject::OnDestroyed() {
    ZDInteractive::OnDestroyed();
    OpenOtherHand();
}

void ZDETwoHandObject::OpenOtherHand() {
    if (otherHand) otherHand->CanReceive.Remove(this, &ZDETwoHandObject::MayReceive);
    otherHand = nullptr;
    closed = {};
}

void ZDETwoHandObject::Describe(TypeBuilder<ZDETwoHandObject>& type) {
    type.Name("Game", "Zandrel.Custom.ZDETwoHandObject");
    type.Base<ZDInteractive>();
}
template struct Registered<ZDETwoHandObject>;
