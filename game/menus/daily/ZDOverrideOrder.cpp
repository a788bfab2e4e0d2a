#include "game/menus/daily/ZDOverrideOrder.h"
#include "engine/core/TypeBuilder.h"

void ZDOverrideOrder::Describe(TypeBuilder<ZDOverrideOrder>& type) {
    type.Name("Game", "Zandrel.Core.ZDOverrideOrder");
    type.Base<ZDBehaviour>();
    type.Field("order", &ZDOverrideOrder::order);
}
template struct Registered<ZDOverrideOrder>;
