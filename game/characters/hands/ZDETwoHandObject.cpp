#include "game/characters/hands/ZDETwoHandObject.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

namespace {
Ref<ZDSocket> OtherHand(const ZDSocket* hand) {
    Ref<ZDECharacterController> doll = hand->Owner().Above<ZDECharacterController>();
    if (!doll) return nullptr;
    const CharacterSocketData& body = doll->socketData;
    return hand == body.leftHand.Get() ? body.rightHand : hand == body.rightHand.Get() ? body.leftHand : nullptr;
}
}

void ZDETwoHandObject::Wake() {
    ZDInteractive::Wake();
    Draggable()->socketIgnoreInterogations.Add(this, &ZDETwoHandObject::Ignore);
}

bool ZDETwoHandObject::Ignore(ZDSocket* hand) {
    Ref<ZDSocket> other = OtherHand(hand);
    return other && other->HoldsSomebody();
}

void ZDETwoHandObject::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    OpenOtherHand();
    otherHand = OtherHand(socket);
    if (!otherHand) return;
    closed = otherHand->Collider()->Lock();
    otherHand->CanReceive.Add(this, &ZDETwoHandObject::MayReceive);
    otherHand->DiscardThings();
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
