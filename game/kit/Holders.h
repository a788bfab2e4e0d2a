#pragma once
#include <string_view>
#include <vector>
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

// Who holds what. Ask here instead of counting receive events: after a load, or with two fingers, counts go wrong.
namespace Kit {

/// The socket that really holds the draggable on this component's object: not one that it is only carried over.
Ref<ZDSocket> SocketOf(const Component& thing);
bool IsOfType(const ZDSocket* socket, std::string_view typeName);
bool IsOfType(const ZDSocket* socket, const std::vector<SensitiveType>& types);
bool IsHand(const ZDSocket* socket);
inline bool IsInHand(const Component& thing) { return IsHand(SocketOf(thing)); }

/// The T that the socket is a part of, with no other socket between: the doll of a hand, but not the doll
/// that carries a basket, for the basket's socket.
template <class T> Ref<T> OwnerOf(const ZDSocket* socket) {
    Ref<T> owner = socket ? socket->Owner().Above<T>() : nullptr;
    if (!owner) return nullptr;
    std::vector<Ref<ZDSocket>> above, aboveOwner;
    socket->Owner().AllAbove(above);
    owner->Owner().AllAbove(aboveOwner);
    return above.size() - aboveOwner.size() <= 1 ? owner : nullptr;
}
/// Who holds or wears the thing: `Kit::HolderOf<ZDECharacterController>(*this)`.
template <class T> Ref<T> HolderOf(const Component& thing) { return OwnerOf<T>(SocketOf(thing)); }

/// The first T on one of the things in the socket.
template <class T> Ref<T> HeldBy(const ZDSocket* socket) {
    if (!socket) return nullptr;
    for (const Ref<ZDDraggableObject>& held : socket->DraggablesList())
        if (Ref<T> found = held ? held->Owner().Get<T>() : nullptr) return found;
    return nullptr;
}

/// Moves a thing into a socket from wherever it is; one without a tag for it goes to its middle. When the socket
/// refuses, the thing stays in or returns to its old socket, or else falls into the room. Answers whether it moved.
bool MoveToSocket(ZDDraggableObject* thing, ZDSocket* socket, bool playSound = false, bool animated = false);
inline bool GlideToSocket(ZDDraggableObject* thing, ZDSocket* socket) {
    return MoveToSocket(thing, socket, true, true);
}

}
