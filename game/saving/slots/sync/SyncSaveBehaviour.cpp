#include "game/saving/slots/sync/SyncSaveBehaviour.h"
#include <functional>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/tasks/TaskSource.h"
#include "game/core/world/WouldDisturb.h"
#include "game/saving/folder/AtExit.h"
#include "game/saving/slots/cloud/CloudSlotControllerVar.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/local/SaveSlotControllerVar.h"
#include "game/saving/slots/screens/ReconciliationPanel.h"
#include "game/saving/slots/sync/SyncUtilities.h"

std::shared_ptr<ICloudSlotController> SyncSaveBehaviour::CloudSlotController() const {
    return _slotControllerVar->Value();
}

bool SyncSaveBehaviour::IsReachable() const { return _slotControllerVar->IsReachable(); }

auto SyncSaveBehaviour::TrySync(std::shared_ptr<SaveSlot> slot, bool mayAsk) -> Task<SyncStatus> {
    if (!IsReachable()) {
        TaskSource<SyncStatus> offline;
        offline.Succeed(SyncStatus::NoInternet);
        return offline.GetTask();
    }
    if (!IsSyncing()) {
        syncedSlot = slot;
        isLeftBehind = false;
        if (mayAsk) unasked.erase(slot);
        _syncTask = TrySyncSaveSlots(CloudSlotController(), std::move(slot), mayAsk);
    }
    return *_syncTask;
}

void SyncSaveBehaviour::SendOther(const std::shared_ptr<SaveSlot>& playing) {
    const SaveSlotList& slots = _saveSlotController->Value()->GetSlots();
    for (size_t tried = 0; tried < slots.size(); ++tried) {
        const std::shared_ptr<SaveSlot>& slot = slots[++turn % slots.size()];
        if (slot == playing || !slot->IsDirty || slot->IsHidden || unasked.contains(slot)) continue;
        if (!slot->MayGoTo(_slotControllerVar->Account()) || SyncUtilities::WasUntouched(*slot)) continue;
        TrySync(slot, false);
        return;
    }
}

auto SyncSaveBehaviour::SyncBriefly(std::shared_ptr<SaveSlot> slot, CancelToken token) -> Task<SyncStatus> {
    Task<SyncStatus> sync = TrySync(slot);
    AtExit<std::function<void()>> leave([this, sync] { isLeftBehind = !sync.IsDone(); });
    std::function<bool()> isOver = [this, sync] { return sync.IsDone() || isAsking; };
    co_await _slotControllerVar->WaitBriefly(isOver, token);
    while (isAsking) {
        co_await NextFrame(token);
        if (!isAsking) co_await _slotControllerVar->WaitBriefly(isOver, token);  // for what follows from the answer
    }
    co_return sync.IsDone() ? sync.Result() : SyncStatus::NoInternet;
}

auto SyncSaveBehaviour::TakeLeftBehind(const std::shared_ptr<SaveSlot>& slot) -> std::optional<Task<SyncStatus>> {
    if (!isLeftBehind || slot != syncedSlot) return std::nullopt;
    isLeftBehind = false;
    return _syncTask;
}

auto SyncSaveBehaviour::TrySyncSaveSlots(std::shared_ptr<ICloudSlotController> controller,
                                         std::shared_ptr<SaveSlot> slot, bool mayAsk) -> Task<SyncStatus> {
    Log::Info("Syncing save..");
    BeforeSync.Raise(this, slot.get());
    try {
        ICloudSlotController& server = CloudSlotControllerVar::Require(controller);
        std::shared_ptr<ICloudSaveSlot> cloud;
        std::string cloudName = slot->CloudName();
        if (!cloudName.empty()) cloud = co_await server.GetSlotAsync(cloudName, CancelToken());
        if (cloud) {
            Log::Info("Syncing wit cloud save..");
            slot->SetFound(*cloud);
            if (slot->TakeLost(*cloud)) {
                while (WouldDisturb()) co_await NextFrame();  // the scene begins anew
                co_return SyncStatus::Downloaded;
            }
            co_return co_await SynchronizeSaveAsync(slot, cloud, mayAsk);
        }
        if (!slot->MayGoTo(server.Account())) {
            Log::Info("The slot is not of this login.");
            co_return SyncStatus::NotAuthenticated;
        }
        if (slot->WasSynced()) {
            Task<CloudSlotList> listing = server.GetSlotsAsync(CancelToken());
            co_await listing;
            SyncUtilities::NoticeNewCloud(_saveSlotController->Value()->GetSlots(), listing.Result(), server.Account());
        }
        if (cloudName.empty()) cloudName = SyncUtilities::GenerateGUID();
        cloud = co_await server.CreateSlotAsync(cloudName, CancelToken());
        co_await SyncUtilities::MoveDataAsync(slot, cloud);
        co_return SyncStatus::Uploaded;
    } catch (const NetworkException&) {
        co_return SyncStatus::NoInternet;
    } catch (const AuthenticationException&) {
        co_return SyncStatus::NotAuthenticated;
    } catch (const Cancelled&) {
        Log::Info("The question which copy to keep is still open; it will be asked again.");
    } catch (...) {
        Log::Exception(std::current_exception(), this);
    }
    co_return SyncStatus::Exception;
}

SaveSlot::Newer SyncSaveBehaviour::Compare(const std::shared_ptr<SaveSlot>& local, const ICloudSaveSlot& cloud) const {
    const SaveSlot::Newer newer = local->CompareWith(cloud);
    const bool isAnswered = answer.slot == local && answer.changeTag == cloud.ChangeTag() &&
                            (answer.keepsLocal || answer.changes == local->DirtyChanges());
    if (newer != SaveSlot::Newer::Both || !isAnswered) return newer;
    return answer.keepsLocal ? SaveSlot::Newer::Device : SaveSlot::Newer::Cloud;
}

auto SyncSaveBehaviour::SynchronizeSaveAsync(std::shared_ptr<SaveSlot> local, std::shared_ptr<ICloudSaveSlot> cloud,
                                             bool mayAsk) -> Task<SyncStatus> {
    using enum SaveSlot::Newer;
    while (Compare(local, *cloud) >= Cloud && WouldDisturb())
        co_await NextFrame();  // a question follows, or the scene begins anew
    const SaveSlot::Newer newer = Compare(local, *cloud);
    if (newer == Neither) {
        Log::Info("Already in sync.");
        co_return SyncStatus::AlreadySynced;
    }
    if (newer == Both) {
        if (!mayAsk) unasked.insert(local);
        if (!mayAsk || local == postponedSlot) throw Cancelled();
        const bool keepsLocal = co_await ShowReconciliationAsync(local, cloud);
        if (keepsLocal) local->KeepRejected(cloud->Data());
        else local->KeepRejected(local->LoadAll());
        answer = {local, cloud->ChangeTag(), local->DirtyChanges(), keepsLocal};
        co_return co_await TrySyncSaveSlots(CloudSlotController(), local, mayAsk);
    }
    if (newer == Cloud) {
        local->CopyFrom(*cloud);
        if (answer.slot == local) answer = {};  // should the cloud go back to that copy one day, somebody wanted it
        co_return SyncStatus::Downloaded;
    }
    co_await SyncUtilities::MoveDataAsync(local, cloud);
    if (answer.slot == local) answer = {};
    co_return SyncStatus::Uploaded;
}

Task<bool> SyncSaveBehaviour::ShowReconciliationAsync(std::shared_ptr<SaveSlot> local,
                                                      std::shared_ptr<ICloudSaveSlot> cloud) {
    Ref<SceneObject> screen = &Copy(_reconciliationPanel->Owner());
    isAsking = true;
    AtExit<std::function<void()>> remove([this, screen] {
        isAsking = false;
        Destroy(screen);
    });
    Ref<ReconciliationPanel> question = screen->Get<ReconciliationPanel>();
    question->OnLater.Add(this, &SyncSaveBehaviour::Postpone);
    co_return co_await question->ShowAsync(local, cloud);
}

void SyncSaveBehaviour::Describe(TypeBuilder<SyncSaveBehaviour>& type) {
    type.Name("Game", "SaveSystem.Client.SyncSaveBehaviour");
    type.Base<Asset>();
    type.Field("_slotControllerVar", &SyncSaveBehaviour::_slotControllerVar);
    type.Field("_saveSlotController", &SyncSaveBehaviour::_saveSlotController);
    type.Field("_reconciliationPanel", &SyncSaveBehaviour::_reconciliationPanel);
}
template struct Registered<SyncSaveBehaviour>;
