#include "game/saving/slots/local/SaveSlotControllerVar.h"
#include "engine/core/TypeBuilder.h"

void SaveSlotControllerVar::Describe(TypeBuilder<SaveSlotControllerVar>& type) {
    type.Name("Game", "SaveSystem.SaveSlotControllerVar");
    type.Base<Asset>();
}
template struct Registered<SaveSlotControllerVar>;
