#include "game/fairy/store/ZDCFairyStarterWands.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDCFairyStarterWands::Start() {
    for (const Ref<ZDSocket>& place : wandSockets)
        if (place) place->OnRemovedObject.Add(this, &ZDCFairyStarterWands::Sock_OnRemovedObject);
}

void ZDCFairyStarterWands::Sock_OnRemovedObject(Object* sender, ZDDraggableObject*) {
    if (Ref<ZDSocket> place = As<ZDSocket>(sender)) place->SetCollider(false);
}

void ZDCFairyStarterWands::Describe(TypeBuilder<ZDCFairyStarterWands>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyStarterWands");
    type.Base<ZDResponse>();
    type.Field("wandSockets", &ZDCFairyStarterWands::wandSockets);
}
template struct Registered<ZDCFairyStarterWands>;
