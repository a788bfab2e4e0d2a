#include "game/characters/rules/ZDECharacterSocketLimiter.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/characters/wearables/Wearer.h"

void ZDECharacterSocketLimiter::Start() {
    Fill(_draggable);
    _draggable->OnOverSocketRecieve.Add(this, &ZDECharacterSocketLimiter::Draggable_OnOverSocketRecieve);
    _draggable->OnRemovedFromSocket.Add(this, &ZDECharacterSocketLimiter::Draggable_OnRemovedFromSocket);
}

void ZDECharacterSocketLimiter::Draggable_OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (std::ranges::count(placementSockets, socket->socketTag) > 0) ToggleSockets(socket, false);
}

void ZDECharacterSocketLimiter::Draggable_OnRemovedFromSocket(Object*, ZDSocket* socket) {
    if (std::ranges::count(placementSockets, socket->socketTag) > 0) ToggleSockets(socket, true);
}

void ZDECharacterSocketLimiter::ToggleSockets(ZDSocket* socket, bool enable) {
    Wearer owner(socket);
    if (!owner) return;
    for (const Ref<ZDSocket>& other : owner.SocketsOfTypes(disableSockets, Inactive::Include)) {
        if (other && !enable) other->DiscardAll();
        if (other) other->SetActive(enable);
    }
}

void ZDECharacterSocketLimiter::Describe(TypeBuilder<ZDECharacterSocketLimiter>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECharacterSocketLimiter");
    type.Base<ZDBehaviour>();
    type.Field("placementSockets", &ZDECharacterSocketLimiter::placementSockets);
    type.Field("disableSockets", &ZDECharacterSocketLimiter::disableSockets);
}
template struct Registered<ZDECharacterSocketLimiter>;
