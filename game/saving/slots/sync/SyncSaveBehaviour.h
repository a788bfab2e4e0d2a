#pragma once
#include <optional>
#include <set>
#include "engine/core/Event.h"
#include "engine/scene/Asset.h"
#include "game/saving/slots/cloud/ICloudSlotController.h"
#include "game/saving/slots/local/SaveSlot.h"

class CloudSlotControllerVar;
class ReconciliationPanel;
class SaveSlotControllerVar;

/// Brings a slot and its cloud copy to the same content, one slot at a time. The side that has changed wins; when
/// both have, or the cloud has gone back to an older copy, the player is asked. The answer may come minutes later, so
/// the cloud is asked for its copy again before it counts.
class SyncSaveBehaviour : public Asset {
public:
    enum class SyncStatus : int32_t { NoInternet, NotAuthenticated, Exception, AlreadySynced, Uploaded, Downloaded };

    Ref<CloudSlotControllerVar> _slotControllerVar;
    Ref<SaveSlotControllerVar> _saveSlotController;
    Ref<ReconciliationPanel> _reconciliationPanel;  // a blueprint

    Event<SyncSaveBehaviour*, SaveSlot*> BeforeSync;  // the last moment to write into the slot

    std::shared_ptr<ICloudSlotController> CloudSlotController() const;
    bool IsReachable() const;
    bool IsSyncing() const { return _syncTask && !_syncTask->IsDone(); }
    /// While one runs, that one is the answer, whatever its slot. Only an error of a `BeforeSync` listener faults it.
    Task<SyncStatus> TrySync(std::shared_ptr<SaveSlot> slot, bool mayAsk = true);
    /// One of the others who has changes that the cloud lacks: it was silent when she played. What only a question
    /// could decide waits until she plays again.
    void SendOther(const std::shared_ptr<SaveSlot>& playing);
    /// For whoever has a child waiting: `NoInternet` when the server is slow, but a question is waited for. What the
    /// server sends later is taken over by the scene's `SyncLocalChangesBehaviour`.
    Task<SyncStatus> SyncBriefly(std::shared_ptr<SaveSlot> slot, CancelToken token = {});
    /// The synchronisation of that slot that `SyncBriefly` left behind, if there is one. It is handed out once.
    std::optional<Task<SyncStatus>> TakeLeftBehind(const std::shared_ptr<SaveSlot>& slot);
    bool IsSyncing(const std::shared_ptr<SaveSlot>& slot) const { return IsSyncing() && slot == syncedSlot; }

private:
    std::optional<Task<SyncStatus>> _syncTask;
    std::shared_ptr<SaveSlot> syncedSlot;
    std::shared_ptr<SaveSlot> postponedSlot;      // its question waits for the next start of the game
    std::set<std::shared_ptr<SaveSlot>> unasked;  // whose question waits until they play
    size_t turn = 0;                              // of the others: one whom the cloud refuses doesn't hold them up
    bool isLeftBehind = false, isAsking = false;

    /// The last one, about the two copies that were shown. A network that is gone by then costs no second question.
    struct Answer {
        std::shared_ptr<SaveSlot> slot;
        std::string changeTag;  // of the cloud's copy
        int changes = 0;        // of the device's
        bool keepsLocal = false;
    } answer;

    void Postpone() { postponedSlot = syncedSlot; }

    Task<SyncStatus> TrySyncSaveSlots(std::shared_ptr<ICloudSlotController> controller, std::shared_ptr<SaveSlot> slot,
                                      bool mayAsk);
    SaveSlot::Newer Compare(const std::shared_ptr<SaveSlot>& local, const ICloudSaveSlot& cloud) const;
    Task<SyncStatus> SynchronizeSaveAsync(std::shared_ptr<SaveSlot> local, std::shared_ptr<ICloudSaveSlot> cloud,
                                          bool mayAsk);
    /// True: the player keeps the local copy.
    Task<bool> ShowReconciliationAsync(std::shared_ptr<SaveSlot> local, std::shared_ptr<ICloudSaveSlot> cloud);

    static void Describe(TypeBuilder<SyncSaveBehaviour>& type);
    friend TypeAccess;
};
