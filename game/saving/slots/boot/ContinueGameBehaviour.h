#pragma once
#include <memory>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/saving/slots/cloud/ICloudSlotController.h"

class CloudSlotControllerVar;
class SaveSlot;
class SaveSlotControllerVar;
class SaveSlotVar;
class SyncSaveBehaviour;
class UIPopup;

/// Picks the slot to begin with: the one last played, else the one whose rooms lie in the share folder, else the newest
/// on the device, else the newest in the cloud, else a new one. A device without slots waits for the cloud as long as
/// answers come. Slots that it sends later join those on the device.
class ContinueGameBehaviour : public Component {
public:
    Ref<SaveSlotVar> _slotVar;
    Ref<CloudSlotControllerVar> _slotControllerVar;
    Ref<SaveSlotControllerVar> _saveSlotController;
    Ref<SyncSaveBehaviour> _syncSaveBehaviour;
    Ref<UIPopup> _cloudNotice;  // shown while the cloud's slots are waited for; closing it ends the wait

    Task<> ContinueGameAsync();
    Task<bool> DownloadCloudSavesAsync(std::shared_ptr<ICloudSlotController> controller);  // true: there were some
    bool TryGetLatestLocalSave(std::shared_ptr<SaveSlot>& slot);
    bool TryGetPlaying(std::shared_ptr<SaveSlot>& slot);

private:
    Task<CloudSlotList> ListCloudAsync(std::shared_ptr<ICloudSlotController> controller);

    static void Describe(TypeBuilder<ContinueGameBehaviour>& type);
    friend TypeAccess;
};
