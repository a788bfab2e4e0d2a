#include "game/castle/bath/ZDCBathRoomToiletPaperHolder.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/core/spawners/ZDClickSpawner.h"
#include "game/kit/Lists.h"
#include "game/kit/Objects.h"

constexpr int16_t SheetsOnARoll = 9;

void ZDCBathRoomToiletPaperHolder::Start() {
    if (!socket || !spawner) return;
    socket->OnReceivedObject.Add(this, &ZDCBathRoomToiletPaperHolder::Socket_OnReceivedObject);
    spawner->OnDraggableSpawned.Add(this, &ZDCBathRoomToiletPaperHolder::HandleSheet);
    ShowPaper();
}

void ZDCBathRoomToiletPaperHolder::Socket_OnReceivedObject(Object*, ZDDraggableObject* roll) {
    spawner->Refill(SheetsOnARoll);
    ShowPaper();
    roll->DestroyMe();  // back to its shelf, so that the room never runs out of rolls
}

void ZDCBathRoomToiletPaperHolder::HandleSheet(Object*, ZDDraggableObject*) { ShowPaper(); }

// By what is left on the roll: whether its pool is empty only tells how many sheets lie about.
void ZDCBathRoomToiletPaperHolder::ShowPaper() {
    const bool isStocked = spawner->itemsLeft != 0;
    Kit::Enable(spawner->Owner().Get<BoxCollider>(), isStocked);
    Kit::Show(Kit::At(gameObjects, 0), isStocked);
}

void ZDCBathRoomToiletPaperHolder::Describe(TypeBuilder<ZDCBathRoomToiletPaperHolder>& type) {
    type.Name("Game", "ZDCBathRoomToiletPaperHolder");
    type.Base<ZDBehaviour>();
    type.Field("socket", &ZDCBathRoomToiletPaperHolder::socket);
    type.Field("spawner", &ZDCBathRoomToiletPaperHolder::spawner);
    type.Field("gameObjects", &ZDCBathRoomToiletPaperHolder::gameObjects);
}
template struct Registered<ZDCBathRoomToiletPaperHolder>;
