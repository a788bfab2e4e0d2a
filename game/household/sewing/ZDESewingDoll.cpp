#include "game/household/sewing/ZDESewingDoll.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"

namespace {
void HideInside(ZDBehaviour& hidden, ZDBehaviour& shown) {
    hidden.SetActive(false);
    hidden.Place().SetParent(&shown.Place());
    hidden.Place().SetPosition({});
}
}

void ZDESewingDoll::OnEnabled() {
    if (doll) doll->SetActive(false);
}

void ZDESewingDoll::SpawnDoll() {
    if (!doll) return;
    Ref<ZDSocket> socket = Kit::SocketOf(*this);
    if (socket) socket->Remove(Owner().Get<ZDDraggableObject>());
    doll->Place().SetParent(nullptr);
    doll->SetActive(true);
    HideInside(*this, *doll);
    if (!socket || !socket->Receive(doll, &temp)) doll->BeginDrop();
}

void ZDESewingDoll::Unpick() {
    if (!doll || Active()) return;
    Place().SetParent(nullptr);
    HideInside(*doll, *this);
    SetActive(true);
    Owner().Get<ZDDraggableObject>()->ResetToInitialPosition(true);
}

void ZDESewingDoll::Describe(TypeBuilder<ZDESewingDoll>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDESewingDoll");
    type.Base<ZDBehaviour>();
    type.Field("doll", &ZDESewingDoll::doll);
    type.Field("temp", &ZDESewingDoll::temp);
    type.Method("SpawnDoll", &ZDESewingDoll::SpawnDoll);
    type.Method("Unpick", &ZDESewingDoll::Unpick);
}
template struct Registered<ZDESewingDoll>;
