#include "game/castle/kings/ZDCKingsRoomBedSocket.h"
#include "engine/core/TypeBuilder.h"
#include "game/kit/Objects.h"

void ZDCKingsRoomBedSocket::OnReceivedObject(Object*, ZDDraggableObject*) { ShowFull(true); }
void ZDCKingsRoomBedSocket::OnRemovedObject(Object*, ZDDraggableObject*) { ShowFull(false); }

void ZDCKingsRoomBedSocket::ShowFull(bool isFull) {
    for (const auto& each : emptyObj) Kit::Show(each, !isFull);
    for (const auto& each : fullObj) Kit::Show(each, isFull);
}

void ZDCKingsRoomBedSocket::Describe(TypeBuilder<ZDCKingsRoomBedSocket>& type) {
    type.Name("Game", "Zandrel.Custom.Castle.ZDCKingsRoomBedSocket");
    type.Base<ZDResponse>();
    type.Field("emptyObj", &ZDCKingsRoomBedSocket::emptyObj);
    type.Field("fullObj", &ZDCKingsRoomBedSocket::fullObj);
}
template struct Registered<ZDCKingsRoomBedSocket>;
