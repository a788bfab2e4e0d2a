#include "game/household/food/ZDEFoodRefiller.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/world/ZDGameManager.h"
#include "game/household/food/ZDEFoodItem.h"

void ZDEFoodRefiller::Wake() {
    foodItem = Owner().Get<ZDEFoodItem>();
    if (auto game = ZDGameManager::Instance())
        game->eventsDispatcher.AddTimedEvent(this, &ZDEFoodRefiller::RefillFoodItem, refillInterval);
}

void ZDEFoodRefiller::OnDestroyed() {
    if (auto game = ZDGameManager::Instance())
        game->eventsDispatcher.RemoveTimedEvent(this, &ZDEFoodRefiller::RefillFoodItem);
}

void ZDEFoodRefiller::RefillFoodItem(Object*) {
    if (IsEnabled() && foodItem) foodItem->Reset(0);
}

void ZDEFoodRefiller::Describe(TypeBuilder<ZDEFoodRefiller>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEFoodRefiller");
    type.Base<Component>();
    type.Field("refillInterval", &ZDEFoodRefiller::refillInterval);
}
template struct Registered<ZDEFoodRefiller>;
