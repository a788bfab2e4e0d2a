#include "game/household/belongings/ZDENewspaper.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/objects/ZDPhysics.h"
#include "game/kit/Holders.h"
#include "game/kit/Objects.h"
#include "game/kit/Sounds.h"

bool ZDENewspaper::IsHand(const ZDSocket& socket) const {
    return socket.HasTag(inHandRightSock.socketTag) || socket.HasTag(inHandLeftSock.socketTag);
}

bool ZDENewspaper::IsAccessory(const ZDSocket& socket) const { return socket.HasTag(inAccessoriesSock.socketTag); }

void ZDENewspaper::ShowLook(SceneObject* look) {
    for (SceneObject* each : {lying, inHand, inAccessories}) Kit::Show(each, each == look);
    Draggable()->Physics()->UpdateDragCollider();
    Draggable()->Physics()->UpdateSupportCollider();
}

void ZDENewspaper::OnOverSocketEnter(Object*, ZDSocket* socket) {
    if (IsHand(*socket)) return SetInHand();
    if (!IsAccessory(*socket)) return SetLying();
    Kit::PlaySound(inAccessoriesSock.enterClip);
    SetInAccesories();
}

void ZDENewspaper::InSocket(ZDSocket* socket) {
    if (IsHand(*socket)) SetInHand();
    if (!IsAccessory(*socket)) return;
    SetInAccesories();
    ToggleHands(socket, false);
}

void ZDENewspaper::OnRemovedFromSocket(Object*, ZDSocket* socket) {
    if (!IsHand(*socket) && !IsAccessory(*socket)) return;
    SetLying();
    ToggleHands(socket, true);
}

void ZDENewspaper::CheckIfInSocket() {
    if (Ref<ZDSocket> socket = Kit::SocketOf(*this)) InSocket(socket);
    else SetLying();
}

void ZDENewspaper::ToggleHands(ZDSocket* socket, bool enable) {
    Ref<ZDECharacterController> doll = Kit::OwnerOf<ZDECharacterController>(socket);
    busyHands.clear();
    if (!doll || !doll->IsEnabled()) return;
    for (ZDSocket* hand : {doll->socketData.leftHand, doll->socketData.rightHand}) {
        if (!hand) continue;
        if (!enable) hand->DiscardThings();
        busyHands.push_back(hand->KeepFree(!enable));
        hand->maxAcceptedItems = busyHands.back().shut ? 0 : 2;
        hand->SetCollider(!busyHands.back().shut);
    }
}

void ZDENewspaper::Describe(TypeBuilder<ZDENewspaper>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDENewspaper");
    type.Base<ZDInteractive>();
    type.Field("inHandRightSock", &ZDENewspaper::inHandRightSock);
    type.Field("inHandLeftSock", &ZDENewspaper::inHandLeftSock);
    type.Field("inAccessoriesSock", &ZDENewspaper::inAccessoriesSock);
    type.Field("lying", &ZDENewspaper::lying);
    type.Field("inHand", &ZDENewspaper::inHand);
    type.Field("inAccessories", &ZDENewspaper::inAccessories);
    type.Method("CheckIfInSocket", &ZDENewspaper::CheckIfInSocket);
    type.Method("SetInHand", &ZDENewspaper::SetInHand);
    type.Method("SetInAccesories", &ZDENewspaper::SetInAccesories);
    type.Method("SetLying", &ZDENewspaper::SetLying);
}
template struct Registered<ZDENewspaper>;
