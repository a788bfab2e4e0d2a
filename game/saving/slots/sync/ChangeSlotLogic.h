#pragma once
#include <memory>
#include "engine/scene/Asset.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class SaveSlot;

/// How the game goes over to another slot, or starts over with the current one after a download.
class ChangeSlotLogic : public Asset {
public:
    /// The caller's scene is usually gone before this ends.
    virtual Task<> ChangeSlotAsync(std::shared_ptr<SaveSlot> slot) = 0;

private:
    static void Describe(TypeBuilder<ChangeSlotLogic>& type);
    friend TypeAccess;
};
