#include "game/household/treats/ZDECinemaMasks.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDHovering.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/food/ZDEFoodItem.h"

void ZDECinemaMasks::Start() {
    if (!Fill(foodItem) || !foodItem->Draggable()) return;
    foodItem->OnConsumed.Add(this, &ZDECinemaMasks::HandleConsumed);
    // A finger may arrive at a mouth and never move again.
    foodItem->Draggable()->OnOverHoverEnter.Add(this, &ZDECinemaMasks::HandleHoverDrag);
    foodItem->Draggable()->OnOverHoverDrag.Add(this, &ZDECinemaMasks::HandleHoverDrag);
}

void ZDECinemaMasks::HandleHoverDrag(Object*, ZDHovering* hover) { hover->FillFromParent(character); }

void ZDECinemaMasks::HandleConsumed(Object*) {
    Ref<ZDSocket> hand = character ? character->socketData.gloveLeft : nullptr;
    if (!hand || !maskToPutOn) return;
    bool wasActive = maskToPutOn->Active();
    maskToPutOn->SetActive(true);  // asleep it would not hear that it is put on
    ZDSocketTag middle;
    if (!hand->Receive(maskToPutOn, &middle) && maskToPutOn) maskToPutOn->SetActive(wasActive);
}

void ZDECinemaMasks::Describe(TypeBuilder<ZDECinemaMasks>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECinemaMasks");
    type.Base<ZDBehaviour>();
    type.Field("maskToPutOn", &ZDECinemaMasks::maskToPutOn);
}
template struct Registered<ZDECinemaMasks>;
