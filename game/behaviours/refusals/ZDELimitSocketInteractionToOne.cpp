#include "game/behaviours/refusals/ZDELimitSocketInteractionToOne.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/core/sockets/ZDSocket.h"

void ZDELimitSocketInteractionToOne::Start() {
    socket = Owner().Get<ZDSocket>();
    if (socket) socket->draggableIgnoreInterogations.Add(this, &ZDELimitSocketInteractionToOne::CheckSocketForIgnore);
}

// What was destroyed over the socket never left it, and must not block it for good.
bool ZDELimitSocketInteractionToOne::CheckSocketForIgnore(ZDDraggableObject*, Vec2) {
    auto isThere = [](const HoveringData& sensed) { return Object::Find(sensed.draggable) != nullptr; };
    return std::ranges::count_if(socket->sensedObjects, isThere) > 1;
}

void ZDELimitSocketInteractionToOne::Describe(TypeBuilder<ZDELimitSocketInteractionToOne>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDELimitSocketInteractionToOne");
    type.Base<Component>();
}
template struct Registered<ZDELimitSocketInteractionToOne>;
