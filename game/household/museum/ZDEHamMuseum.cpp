#include "game/household/museum/ZDEHamMuseum.h"
#include "engine/core/TypeBuilder.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Holders.h"

static constexpr int HamStateAfterFirstBite = 4;

void ZDEHamMuseum::Wake() {
    ZDInteractive::Wake();
    Draggable()->socketIgnoreInterogations.Add(this, &ZDEHamMuseum::CanBePlacedBack);
}

void ZDEHamMuseum::Start() { Fill(fi); }

bool ZDEHamMuseum::HasBeenEaten() const { return fi && fi->currentState <= HamStateAfterFirstBite; }

bool ZDEHamMuseum::CanBePlacedBack(ZDSocket* socket) {
    Ref<ZDSocket> display = HasBeenEaten() && hamSocket.Target() ? hamSocket.Target()->Get<ZDSocket>() : nullptr;
    return display && socket->HasTag(display->socketTag);
}

void ZDEHamMuseum::Describe(TypeBuilder<ZDEHamMuseum>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEHamMuseum");
    type.Base<ZDInteractive>();
    type.Field("trashCan", &ZDEHamMuseum::trashCan);
    type.Field("hamSocket", &ZDEHamMuseum::hamSocket);
    type.WorkedOut("hasBeenEaten", &ZDEHamMuseum::HasBeenEaten);
}
template struct Registered<ZDEHamMuseum>;
