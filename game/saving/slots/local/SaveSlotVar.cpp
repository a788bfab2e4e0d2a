#include "game/saving/slots/local/SaveSlotVar.h"
#include "engine/core/TypeBuilder.h"

void SaveSlotVar::Describe(TypeBuilder<SaveSlotVar>& type) {
    type.Name("Game", "SaveSystem.SaveSlotVar");
    type.Base<Asset>();
}
template struct Registered<SaveSlotVar>;
