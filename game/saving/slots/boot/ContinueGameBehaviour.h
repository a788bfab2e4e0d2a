#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class CloudSlotControllerVar;
class SaveSlot;
class SaveSlotControllerVar;
class SaveSlotVar;
class SyncSaveBehaviour;
struct ICloudSlotController;

/// Picks the slot to begin with: the one last played, else the newest on the device, else the newest in the cloud,
/// else a new one.
class ContinueGameBehaviour : public Component {
public:
    static constexpr const char *SlotPrefsKey = "TargetSaveSlotID", *RoomsPrefsKey = "RoomsOfSaveSlotID";

    Ref<SaveSlotVar> _slotVar;
    Ref<CloudSlotControllerVar> _slotControllerVar;
    Ref<SaveSlotControllerVar> _saveSlotController;
    Ref<SyncSaveBehaviour> _syncSaveBehaviour;

    Task<> ContinueGameAsync();  // waits for the slot's synchronisation too
    Task<bool> DownloadCloudSavesAsync(std::shared_ptr<ICloudSlotController> controller);  // true: there were some
    bool TryGetLatestLocalSave(std::shared_ptr<SaveSlot>& slot);
    bool TryGetPlaying(std::shared_ptr<SaveSlot>& slot);
    static void SetPlaying(const SaveSlot& slot);

    /// The rooms on this device belong to one slot. They are another one's when the game was ended in the middle of a
    /// change: they go before anybody plays in them.
    static bool AreRoomsOfAnother();
    static void TakeRooms();  // for the slot that plays

private:
    static void Describe(TypeBuilder<ContinueGameBehaviour>& type);
    friend TypeAccess;
};
