#include "game/characters/rules/ZDECharacterSocketLimiter.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/characters/wearables/Wearer.h"

void ZDECharacterSocketLimiter::Start() {
    Fill(_draggable);
    _draggable->OnOverSocketRecieve.Add(this, &ZDECharacterSocketLimiter::Draggable_OnOverSocketRecieve);
    _draggable->OnRemovedFromSocket.Add(this, &ZDECharacterSocketLimiter::Draggable_OnRemovedFromSocket);
    // After a load, the socket may have taken it back already.
    if (Ref<ZDSocket> holder = _draggable->HoldingSocket()) Draggable_OnOverSocketRecieve(this, holder);
}

void ZDECharacterSocketLimiter::Draggable_OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (std::ranges::count(placementSockets, socket->socketTag) > 0) ToggleSockets(socket, false);
}

void ZDECharacterSocketLimiter::Draggable_OnRemovedFromSocket(Object*, ZDSocket* socket) {
    if (std::ranges::count(placementSockets, socket->socketTag) > 0) ToggleSockets(socket, true);
}

void ZDECharacterSocketLimiter::ToggleSockets(ZDSocket* socket, bool enable) {
    keptFree.clear();
    Wearer owner(socket);
    if (!owner) return;
    for (const Ref<ZDSocket>& other : owner.SocketsOfTypes(disableSockets, Inactive::Include)) {
        if (!other) continue;
        if (!enable) other->DiscardThings();
        keptFree.push_back(other->KeepFree(!enable));
        other->SetActive(!keptFree.back().shut);
    }
}

void ZDECharacterSocketLimiter::Describe(TypeBuilder<ZDECharacterSocketLimiter>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECharacterSocketLimiter");
    type.Base<ZDBehaviour>();
    type.Field("placementSockets", &ZDECharacterSocketLimiter::placementSockets);
    type.Field("disableSockets", &ZDECharacterSocketLimiter::disableSockets);
}
template struct Registered<ZDECharacterSocketLimiter>;
