#include "game/household/treats/ZDECinemaMasks.h"
#include "engine/core/TypeBuilder.h"
#include "game/characters/ZDECharacterController.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/household/food/Eating.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/household/treats/Filling.h"

void ZDECinemaMasks::Start() {
    Filling::Bake(maskToPutOn, Owner());
    if (Ref<ZDEFoodItem> food = Owner().Get<ZDEFoodItem>()) food->OnConsumed.Add(this, &ZDECinemaMasks::HandleConsumed);
}

void ZDECinemaMasks::HandleConsumed(Object*) {
    Ref<ZDECharacterController> eater = Eating::EaterOf(*this);
    Ref<ZDSocket> hand = eater ? eater->socketData.gloveLeft : nullptr;
    if (!hand || !maskToPutOn) return;
    Ref<ZDDraggableObject> present = Filling::Serve(*maskToPutOn);
    ZDSocketTag middle;
    if (!hand->Receive(present, &middle) && present) Destroy(&present->Owner());
}

void ZDECinemaMasks::Describe(TypeBuilder<ZDECinemaMasks>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECinemaMasks");
    type.Base<ZDBehaviour>();
    type.Field("maskToPutOn", &ZDECinemaMasks::maskToPutOn);
}
template struct Registered<ZDECinemaMasks>;
