#include "game/household/food/CulteryType.h"
#include "engine/core/TypeBuilder.h"

void Describe(TypeBuilder<CulteryType>& type) {
    using enum CulteryType;
    type.Name("Game", "Zandrel.Extensions.ZDESilverware+CulteryType");
    type.Choice("SPOON", SPOON);
    type.Choice("FORK", FORK);
    type.Choice("KNIFE", KNIFE);
    type.Choice("BIGSPOON", BIGSPOON);
    type.Choice("BIGFORK", BIGFORK);
    type.Choice("BIGKNIFE", BIGKNIFE);
    type.Choice("SMALLSPOON", SMALLSPOON);
    type.Choice("SMALLFORK", SMALLFORK);
    type.Choice("SMALLKNIFE", SMALLKNIFE);
    type.Choice("SLICER", SLICER);
}
template struct Registered<CulteryType>;
