#include "game/toys/playthings/ZDEBalloon.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Holders.h"

void ZDEBalloon::OnPointerDown(Object*, Vec2) {
    if (Ref<ZDSocket> socket = Kit::SocketOf(*this)) socket->DiscardAll();
}

void ZDEBalloon::OnPointerUp(Object*, Vec2) {
    if (Kit::SocketOf(*this)) return;
    // Saved in a doll's hand or in another room, it has lost the reference, but still knows where it started.
    if (whichSocket) whichSocket->Receive(Draggable());
    else Draggable()->ResetToInitialPosition(true);
}

// Who holds it has got something else, or has sat down.
void ZDEBalloon::OnAir(Object* sender) { OnPointerUp(sender, {}); }

void ZDEBalloon::Describe(TypeBuilder<ZDEBalloon>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBalloon");
    type.Base<ZDInteractive>();
    type.Field("whichSocket", &ZDEBalloon::whichSocket);
}
template struct Registered<ZDEBalloon>;
