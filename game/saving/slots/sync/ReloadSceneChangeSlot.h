#pragma once
#include "game/saving/slots/sync/ChangeSlotLogic.h"

class SaveSlotVar;

/// Changes the slot by loading the play scene anew, with the rooms of that child.
class ReloadSceneChangeSlot : public ChangeSlotLogic {
public:
    Task<> ChangeSlotAsync(std::shared_ptr<SaveSlot> slot) override;

private:
    Ref<SaveSlotVar> _saveSlotVar;
    std::string _sceneName;

    static void Describe(TypeBuilder<ReloadSceneChangeSlot>& type);
    friend TypeAccess;
};
