#pragma once
#include "game/saving/slots/sync/ChangeSlotLogic.h"

class SaveSlotControllerVar;
class SaveSlotVar;

/// Changes the slot by loading the play scene anew, with the rooms of that child. A new one who has done nothing yet is
/// forgotten when it leaves for a child from the cloud.
class ReloadSceneChangeSlot : public ChangeSlotLogic {
public:
    Task<> ChangeSlotAsync(std::shared_ptr<SaveSlot> slot) override;

private:
    Ref<SaveSlotVar> _saveSlotVar;
    Ref<SaveSlotControllerVar> _saveSlotController;
    std::string _sceneName;

    static void Describe(TypeBuilder<ReloadSceneChangeSlot>& type);
    friend TypeAccess;
};
