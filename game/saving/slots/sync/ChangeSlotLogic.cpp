#include "game/saving/slots/sync/ChangeSlotLogic.h"
#include "engine/core/TypeBuilder.h"

void ChangeSlotLogic::Describe(TypeBuilder<ChangeSlotLogic>& type) {
    type.Name("Game", "SaveSystem.UI.ChangeSlotLogic");
    type.Base<Asset>();
}
template struct Registered<ChangeSlotLogic>;
