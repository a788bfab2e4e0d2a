#include "game/characters/hands/ZDETwoHandObject.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"

static Ref<ZDSocket> OtherHand(const ZDSocket* hand) {
    Ref<ZDECharacterController> doll = hand->Owner().Above<ZDECharacterController>();
    if (!doll) return nullptr;
    const CharacterSocketData& body = doll->socketData;
    return hand == body.leftHand.Get() ? body.rightHand : hand == body.rightHand.Get() ? body.leftHand : nullptr;
}

void ZDETwoHandObject::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    otherHand = {};
    if (Ref<ZDSocket> other = OtherHand(socket)) {
        otherHand = other->KeepFree();
        other->DiscardThings();
    }
}

void ZDETwoHandObject::OnRemovedFromSocket(Object*, ZDSocket*) { otherHand = {}; }

void ZDETwoHandObject::Describe(TypeBuilder<ZDETwoHandObject>& type) {
    type.Name("Game", "Zandrel.Custom.ZDETwoHandObject");
    type.Base<ZDInteractive>();
}
template struct Registered<ZDETwoHandObject>;
