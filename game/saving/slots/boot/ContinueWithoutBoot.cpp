#include "game/saving/slots/boot/ContinueWithoutBoot.h"
#include "engine/core/TypeBuilder.h"
#include "game/saving/slots/boot/AssignSlotControllersBehaviour.h"
#include "game/saving/slots/cloud/CloudSlotControllerVar.h"
#include "game/saving/slots/local/SaveSlotVar.h"

void ContinueWithoutBoot::Wake() {
    if (_slotVar->Value()) return;
    AssignSlotControllersBehaviour::Assign(*_saveSlotController);
    _slotControllerVar->isLocalOnly = true;
    ContinueGameAsync();  // without a cloud it waits for nothing
}

void ContinueWithoutBoot::Describe(TypeBuilder<ContinueWithoutBoot>& type) {
    type.Name("Game", "SaveSystem.Client.ContinueWithoutBoot");
    type.Base<ContinueGameBehaviour>();
}
template struct Registered<ContinueWithoutBoot>;
