#include "game/household/sewing/ZDESewingDoll.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/Stocks.h"
#include "game/kit/Holders.h"

void ZDESewingDoll::OnEnabled() {
    if (doll) doll->SetActive(false);
}

void ZDESewingDoll::SpawnDoll() {
    if (!doll) return;
    Ref<ZDDraggableObject> cloth = Owner().Get<ZDDraggableObject>(),
                           toy = Stocks::Another(doll->Owner(), nullptr).Get<ZDDraggableObject>();
    toy->SetWorldPosition(WorldPosition());
    toy->SetActive(true);
    Ref<ZDSocket> socket = Kit::SocketOf(*this);
    if (socket) socket->Remove(cloth);
    cloth->ResetToInitialPosition(true);
    if (!socket || !socket->Receive(toy, &temp)) toy->BeginDrop();
}

void ZDESewingDoll::Unpick(Object*) {
    if (Active()) return;
    Place().SetParent(nullptr);
    doll->SetActive(false);
    doll->Place().SetParent(&Place());
    doll->Place().SetPosition({});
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
