#include "game/toys/media/ZDECassettePlayerSocket.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"
#include "game/toys/media/ZDEGrandparentsCassettePlayerSprites.h"

void ZDECassettePlayerSocket::Start() {
    if (!Fill(sock)) return Kit::ReportSetUp("A tape player needs a socket on the same object", this);
    sock->OnReceivedObject.Add(this, &ZDECassettePlayerSocket::HandleReceived);
    sock->OnRemovedObject.Add(this, &ZDECassettePlayerSocket::HandleRemoved);
    sock->OnDiscardObject.Add(this, &ZDECassettePlayerSocket::HandleRemoved);
}

Ref<ZDEGrandparentsCassettePlayerSprites> ZDECassettePlayerSocket::Look() {
    if (!cassPlayerSprites) cassPlayerSprites = cassettePlayerSprites.GetTarget<ZDEGrandparentsCassettePlayerSprites>();
    return cassPlayerSprites;
}

bool ZDECassettePlayerSocket::CanBeAccepted(ZDDraggableObject* draggable) const {
    return draggable && std::ranges::any_of(cassette, [&](const RSceneObject& own) {
               return own.IsAssigned() && own.ObjectID == draggable->IdentifierID();
           });
}

void ZDECassettePlayerSocket::HandleReceived(Object*, ZDDraggableObject* draggable) {
    if (!CanBeAccepted(draggable)) return sock->Discard(draggable);
    if (!Look()) return;
    if (sock->isRestoring) return Look()->ShowPlaying();
    Look()->CloseDoor();
    Look()->PlaySpeaker();
}

void ZDECassettePlayerSocket::HandleRemoved(Object*, ZDDraggableObject*) {
    if (Look()) Look()->StopSpeaker();
}

void ZDECassettePlayerSocket::Describe(TypeBuilder<ZDECassettePlayerSocket>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECassettePlayerSocket");
    type.Base<ZDBehaviour>();
    type.Field("cassettePlayerSprites", &ZDECassettePlayerSocket::cassettePlayerSprites);
    type.Field("cassette", &ZDECassettePlayerSocket::cassette);
}
template struct Registered<ZDECassettePlayerSocket>;
