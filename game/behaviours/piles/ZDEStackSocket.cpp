#include "game/behaviours/piles/ZDEStackSocket.h"
#include "engine/core/TypeBuilder.h"
#include "game/behaviours/piles/ZDEStackable.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Lists.h"

void ZDEStackSocket::Wake() {
    Ref<ZDSocket> socket;
    if (!Fill(socket)) return;
    socket->draggableIgnoreInterogations.Add(this, &ZDEStackSocket::ShouldIgnore);
    socket->OnReceivedObject.Add(this, &ZDEStackSocket::HandleReceived);
    socket->OnRemovedObject.Add(this, &ZDEStackSocket::HandleRemoved);
}

bool ZDEStackSocket::ShouldIgnore(ZDDraggableObject* draggable, Vec2) {
    Ref<ZDEStackable> stackable = ZDEStackable::Of(draggable);
    return stackable && Kit::Count(stackable->stack) > maxNumberOfStack;
}

void ZDEStackSocket::HandleReceived(Object*, ZDDraggableObject* draggable) {
    if (Ref<ZDEStackable> stackable = ZDEStackable::Of(draggable)) stackable->canStack = false;
}

void ZDEStackSocket::HandleRemoved(Object*, ZDDraggableObject* draggable) {
    if (Ref<ZDEStackable> stackable = ZDEStackable::Of(draggable)) stackable->canStack = true;
}

void ZDEStackSocket::Describe(TypeBuilder<ZDEStackSocket>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEStackSocket");
    type.Base<ZDBehaviour>();
    type.Field("maxNumberOfStack", &ZDEStackSocket::maxNumberOfStack);
}
template struct Registered<ZDEStackSocket>;
