#include "game/fairy/store/ZDCFairyStarterWands.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"

void ZDCFairyStarterWands::Start() {
    for (const Ref<ZDSocket>& place : wandSockets)
        if (place) {
            place->OnReceivedObject.Add(this, &ZDCFairyStarterWands::Sock_OnReceivedObject);
            place->OnRemovedObject.Add(this, &ZDCFairyStarterWands::Sock_OnRemovedObject);
        }
}

// It was shut for a moment if another wand hung there.
void ZDCFairyStarterWands::Sock_OnReceivedObject(Object* place, ZDDraggableObject*) {
    static_cast<ZDSocket&>(*place).SetCollider(true);
}

// Until the finger lets go it may put the wand back.
void ZDCFairyStarterWands::Sock_OnRemovedObject(Object* place, ZDDraggableObject* wand) {
    taken.push_back({wand, static_cast<ZDSocket*>(place)});
    if (wand && wand->isMoving) wand->OnPointerUp.AddOnce(this, &ZDCFairyStarterWands::ShutEmptyPlaces);
    else ShutEmptyPlaces(wand, {});
}

void ZDCFairyStarterWands::ShutEmptyPlaces(Object* wand, Vec2) {
    std::erase_if(taken, [&](const Taken& each) {
        if (each.wand && each.wand.Get() != wand) return false;  // another finger has it
        if (each.place && each.place->Count() == 0) each.place->SetCollider(false);
        return true;
    });
}

void ZDCFairyStarterWands::Describe(TypeBuilder<ZDCFairyStarterWands>& type) {
    type.Name("Game", "Zandrel.Custom.Fairy.ZDCFairyStarterWands");
    type.Base<ZDResponse>();
    type.Field("wandSockets", &ZDCFairyStarterWands::wandSockets);
}
template struct Registered<ZDCFairyStarterWands>;
