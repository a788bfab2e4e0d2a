#pragma once
#include "game/saving/slots/local/SaveSlotController.h"
#include "game/saving/slots/local/ScriptableVar.h"

/// The list of the slots on this device.
class SaveSlotControllerVar : public ScriptableVar<std::shared_ptr<SaveSlotController>, SaveSlotControllerVar> {
    static void Describe(TypeBuilder<SaveSlotControllerVar>& type);
    friend TypeAccess;
};
