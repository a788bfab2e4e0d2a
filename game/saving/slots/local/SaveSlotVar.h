#pragma once
#include <memory>
#include "game/saving/slots/local/ScriptableVar.h"

class SaveSlot;

/// The slot that is being played.
class SaveSlotVar : public ScriptableVar<std::shared_ptr<SaveSlot>, SaveSlotVar> {
    static void Describe(TypeBuilder<SaveSlotVar>& type);
    friend TypeAccess;
};
