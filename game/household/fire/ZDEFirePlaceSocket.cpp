#include "game/household/fire/ZDEFirePlaceSocket.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/fire/ZDEFire.h"

void ZDEFirePlaceSocket::Start() {
    if (Ref<ZDSocket> sock = Owner().Get<ZDSocket>())
        sock->OnReceivedObject.Add(this, &ZDEFirePlaceSocket::HandleReceived);
}

void ZDEFirePlaceSocket::HandleReceived(Object*, ZDDraggableObject*) {
    if (fire) fire->FireUp();
}

void ZDEFirePlaceSocket::Describe(TypeBuilder<ZDEFirePlaceSocket>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFirePlaceSocket");
    type.Base<ZDBehaviour>();
    type.Field("fire", &ZDEFirePlaceSocket::fire);
}
template struct Registered<ZDEFirePlaceSocket>;
