#include "game/household/museum/ZDEHamMuseum.h"
#include "engine/core/TypeBuilder.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Holders.h"

static constexpr int HamStateAfterFirstBite = 4;

void ZDEHamMuseum::Wake() {
    ZDInteractive::Wake();
    Draggable()->socketIgnoreInterogations.Add(this, &ZDEHamMuseum::CanBePlacedBack);
    Draggable()->OnDestroyEvent.Add(this, &ZDEHamMuseum::HandleLeavesPlay);
}

void ZDEHamMuseum::Start() {
    if (Fill(fi)) fi->OnStateChanged.Add(this, &ZDEHamMuseum::HasBeenEatenFromIt);
}

void ZDEHamMuseum::HasBeenEatenFromIt(float) {
    if (fi->currentState <= HamStateAfterFirstBite) hasBeenEaten = true;
}

bool ZDEHamMuseum::CanBePlacedBack(ZDSocket* socket) {
    Ref<ZDSocket> display = hasBeenEaten && hamSocket.Target() ? hamSocket.Target()->Get<ZDSocket>() : nullptr;
    return display && socket->HasTag(display->socketTag);
}

void ZDEHamMuseum::OnOverSocketRecieve(Object*, ZDSocket* socket) {
    if (socket->HasTag(trashCan)) hasBeenEaten = false;
}

// Eaten up, it comes back whole as well.
void ZDEHamMuseum::HandleLeavesPlay(Object*) { hasBeenEaten = false; }

void ZDEHamMuseum::Describe(TypeBuilder<ZDEHamMuseum>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEHamMuseum");
    type.Base<ZDInteractive>();
    type.Field("trashCan", &ZDEHamMuseum::trashCan);
    type.Field("hamSocket", &ZDEHamMuseum::hamSocket);
    type.Field("hasBeenEaten", &ZDEHamMuseum::hasBeenEaten);
}
template struct Registered<ZDEHamMuseum>;
