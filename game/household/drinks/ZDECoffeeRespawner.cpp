#include "game/household/drinks/ZDECoffeeRespawner.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/household/food/ZDEFoodItem.h"
#include "game/kit/Lists.h"

void ZDECoffeeRespawner::Start() {
    if (!Fill(fooditem)) return;
    fooditem->OnStateChanged.Add(this, &ZDECoffeeRespawner::HandleStateChanged);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDECoffeeRespawner::HandleBeforeSave);
}

int ZDECoffeeRespawner::TimesChanged() const {
    return fooditem ? Kit::Count(fooditem->foodSprites) - 1 - fooditem->currentState : 0;
}

void ZDECoffeeRespawner::HandleStateChanged(float) {
    if (fooditem->currentState == 0) CallLater(&ZDECoffeeRespawner::Refill, 90);
}

void ZDECoffeeRespawner::Refill() {
    if (!fooditem || fooditem->foodSprites.empty()) return;
    fooditem->currentState = Kit::Count(fooditem->foodSprites) - 1;
    fooditem->foodSprite = fooditem->foodSprites.back();
    SetSprite();
}

void ZDECoffeeRespawner::SetSprite() {
    Ref<SpriteRenderer> picture = Owner().Below<SpriteRenderer>(Inactive::Include);
    if (picture && fooditem) picture->sprite = Kit::At(fooditem->foodSprites, 0);
}

void ZDECoffeeRespawner::HandleBeforeSave() {
    CancelCalls();
    Refill();
}

void ZDECoffeeRespawner::Describe(TypeBuilder<ZDECoffeeRespawner>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDECoffeeRespawner");
    type.Base<ZDBehaviour>();
    type.WorkedOut("timesChanged", &ZDECoffeeRespawner::TimesChanged);
    type.Method("Refill", &ZDECoffeeRespawner::Refill);
    type.Method("SetSprite", &ZDECoffeeRespawner::SetSprite);
}
template struct Registered<ZDECoffeeRespawner>;
