#include "game/core/sockets/ZDObjectsSocket.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDObjectsSocket::Wake() {
    Fill(socket);
    if (socket) socket->draggableIgnoreInterogations.Add(this, &ZDObjectsSocket::ShouldIgnore);
}

bool ZDObjectsSocket::ShouldIgnore(ZDDraggableObject* draggable, Vec2) {
    Ref<ZDIdentifier> identifier = draggable->Owner().Get<ZDIdentifier>();
    return !identifier || std::ranges::count(IDList, identifier->ID, &ZDIdentifierHolder::ObjectID) == 0;
}

void ZDObjectsSocket::Describe(TypeBuilder<ZDObjectsSocket>& type) {
    type.Name("Game", "Zandrel.Core.ZDObjectsSocket");
    type.Base<ZDBehaviour>();
    type.Field("IDList", &ZDObjectsSocket::IDList);
    type.Field("socket", &ZDObjectsSocket::socket);
}
template struct Registered<ZDObjectsSocket>;
