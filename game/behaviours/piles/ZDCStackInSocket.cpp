#include "game/behaviours/piles/ZDCStackInSocket.h"
#include "engine/core/TypeBuilder.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDCStackInSocket::Start() {
    if (!Fill(socket)) return;
    socket->OnBeforeReceivedObject.Add(this, &ZDCStackInSocket::HandleRecieve);
    socket->draggableIgnoreInterogations.Add(this, &ZDCStackInSocket::IgnoreObject);
}

bool ZDCStackInSocket::IgnoreObject(ZDDraggableObject* draggable, Vec2) {
    if (socket->Count() == 0) return false;
    Ref<ZDEStackable> coming = ZDEStackable::Of(draggable), pile = ZDEStackable::Of(socket->FirstChild());
    return !coming || !pile || coming->ID != pile->ID;
}

void ZDCStackInSocket::HandleRecieve(Object*, ZDDraggableObject* draggable) {
    Ref<ZDEStackable> coming = ZDEStackable::Of(draggable), pile = ZDEStackable::Of(socket->FirstChild());
    if (socket->Count() < 2 || !coming || !pile) return;
    coming->AddToStackParent(pile, nullptr);
    socket->RemoveOnBeforeRecieveObject(draggable);
}

void ZDCStackInSocket::Describe(TypeBuilder<ZDCStackInSocket>& type) {
    type.Name("Game", "Zandrel.Custom.ZDCStackInSocket");
    type.Base<ZDInteractive>();
}
template struct Registered<ZDCStackInSocket>;
