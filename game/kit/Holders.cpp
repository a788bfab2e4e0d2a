#include "game/kit/Holders.h"
#include "engine/scene/Transform.h"
#include "game/core/resting/RightPlace.h"
#include "game/kit/Lists.h"

Ref<ZDSocket> Kit::SocketOf(const Component& thing) {
    Ref<ZDDraggableObject> draggable = thing.Owner().Get<ZDDraggableObject>();
    return draggable ? draggable->HoldingSocket() : nullptr;
}

bool Kit::IsOfType(const ZDSocket* socket, std::string_view typeName) {
    return socket && socket->socketTag.name == typeName;
}

bool Kit::IsOfType(const ZDSocket* socket, const std::vector<SensitiveType>& types) {
    return socket && Contains(types, socket->socketTag);
}

bool Kit::IsHand(const ZDSocket* socket) { return socket && RightPlace::IsHand(*socket); }

static bool PutInto(ZDSocket* socket, ZDDraggableObject& thing, bool playSound = false, bool animated = false) {
    if (!socket) return false;
    const ZDSocketTag* own = thing.ContainsSocketTag(socket->socketTag);
    ZDSocketTag tag = own ? *own : ZDSocketTag(socket->socketTag, {});
    return socket->Receive(&thing, &tag, playSound, nullptr, !animated);
}

bool Kit::MoveToSocket(ZDDraggableObject* thing, ZDSocket* socket, bool playSound, bool animated) {
    Ref<ZDDraggableObject> item = thing;
    if (!item) return false;
    Ref<ZDSocket> old = SocketOf(*item);
    if (old && old.Get() == socket) return true;
    if (PutInto(socket, *item, playSound, animated)) return true;

    // A listener may refuse after the thing has left its old socket. Without a parent it is in no room, and in no save.
    bool isLoose = item && !item->isMoving && !item->Place().Parent();
    if (isLoose && !PutInto(old, *item) && item) item->BeginDrop();
    return false;
}
