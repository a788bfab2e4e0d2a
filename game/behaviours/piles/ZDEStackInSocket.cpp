#include "game/behaviours/piles/ZDEStackInSocket.h"
#include "engine/core/TypeBuilder.h"
#include "game/behaviours/piles/IDish.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/kit/Holders.h"
#include "game/kit/Lists.h"

void ZDEStackInSocket::Start() {
    if (!Fill(socket)) return;
    socketAnimation = socket->MoveAnimation;
    if (Ref<ZDEStackable> pile = ZDEStackable::Of(socket->FirstChild())) oldStack = Kit::Count(pile->stack);
    socket->OnBeforeReceivedObject.Add(this, &ZDEStackInSocket::OnBeforeReceive);
    socket->draggableIgnoreInterogations.Add(this, &ZDEStackInSocket::IgnoreObject);
}

bool ZDEStackInSocket::IgnoreObject(ZDDraggableObject* draggable, Vec2) {
    Ref<ZDEStackable> coming = ZDEStackable::Of(draggable), pile = Kit::HeldBy<ZDEStackable>(socket);
    if (!coming || !pile) return false;
    return coming->ID != pile->ID || !pile->CheckStackLimit(Kit::Count(coming->stack));  // it would lie hidden behind
}

void ZDEStackInSocket::OnBeforeReceive(Object*, ZDDraggableObject* draggable) {
    if (socket->isRestoring) return;  // all lies as it was left
    EmptyPlates(draggable);
    Ref<ZDEStackable> coming = ZDEStackable::Of(draggable);
    if (!coming) return;
    for (const Ref<ZDDraggableObject>& held : std::vector(socket->DraggablesList())) {
        if (held.Get() == draggable || !coming->AddToStackParent(ZDEStackable::Of(held), nullptr)) continue;
        coming->CustomMoveToPlace();
        return socket->RemoveOnBeforeRecieveObject(draggable);
    }
}

void ZDEStackInSocket::EmptyPlates(ZDDraggableObject* draggable) {
    if (draggable) EmptyPlate(draggable->Owner().Below<IDish>());
    Ref<ZDEStackable> pile = socket ? ZDEStackable::Of(socket->FirstChild()) : nullptr;
    if (!pile || Kit::Count(pile->stack) == oldStack) return;
    oldStack = Kit::Count(pile->stack);
    for (const Ref<ZDEStackable>& member : std::vector(pile->stack))
        if (member) EmptyPlate(member->Owner().Below<IDish>());
}

void ZDEStackInSocket::EmptyPlate(IDish* plate) {
    Ref<ZDSocket> plateSocket = plate ? plate->FoodSocket() : nullptr;
    if (!plateSocket) return;
    for (const Ref<ZDDraggableObject>& food : std::vector(plateSocket->DraggablesList()))
        if (food) food->DestroyMe();
}

void ZDEStackInSocket::Describe(TypeBuilder<ZDEStackInSocket>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEStackInSocket");
    type.Base<ZDInteractive>();
    type.Field("socketAnimation", &ZDEStackInSocket::socketAnimation);
}
template struct Registered<ZDEStackInSocket>;

void Describe(TypeBuilder<IDish>& type) { type.Name("Game", "Zandrel.Extensions.IDish"); }
template struct Registered<IDish>;
