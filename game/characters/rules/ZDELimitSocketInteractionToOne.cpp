#include "game/characters/rules/ZDELimitSocketInteractionToOne.h"
#include "engine/core/Clock.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDELimitSocketInteractionToOne::Start() {
    socket = Owner().Get<ZDSocket>();
    if (socket) socket->draggableIgnoreInterogations.Add(this, &ZDELimitSocketInteractionToOne::CheckSocketForIgnore);
}

// Goes by who asks, as all that is held over the socket does in every frame. What the socket senses would not do:
// a refused thing is no longer sensed, so two of them would be let in and thrown out by turns.
bool ZDELimitSocketInteractionToOne::CheckSocketForIgnore(ZDDraggableObject* draggable, Vec2) {
    if (!draggable || !draggable->isMoving || !draggable->ContainsSocketTag(socket->socketTag)) return false;
    if (latest.draggable != draggable->Id()) rival = latest;
    latest = {draggable->Id(), Clock::Frame()};
    return rival.draggable != 0 && Clock::Frame() - rival.frame <= 1;
}

void ZDELimitSocketInteractionToOne::Describe(TypeBuilder<ZDELimitSocketInteractionToOne>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDELimitSocketInteractionToOne");
    type.Base<Component>();
}
template struct Registered<ZDELimitSocketInteractionToOne>;
