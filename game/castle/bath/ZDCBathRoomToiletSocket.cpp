#include "game/castle/bath/ZDCBathRoomToiletSocket.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

bool ZDCBathRoomToiletSocket::OnToilet() const { return Owner().Get<ZDSocket>()->Count() > 0; }

void ZDCBathRoomToiletSocket::OnReceivedObject(Object*, ZDDraggableObject*) {
    if (!Socket()->isRestoring) audioController.Play(*this, fart, 1, 2);
}

void ZDCBathRoomToiletSocket::OnRemovedObject(Object*, ZDDraggableObject*) { audioController.Stop(); }

void ZDCBathRoomToiletSocket::Describe(TypeBuilder<ZDCBathRoomToiletSocket>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCBathRoomToiletSocket");
    type.Base<ZDResponse>();
    type.Field("fart", &ZDCBathRoomToiletSocket::fart);
    type.Method("OnToilet", &ZDCBathRoomToiletSocket::OnToilet);
}
template struct Registered<ZDCBathRoomToiletSocket>;
