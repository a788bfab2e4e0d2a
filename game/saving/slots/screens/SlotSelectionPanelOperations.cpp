#include <algorithm>
#include <functional>
#include "engine/core/Log.h"
#include "engine/device/FileError.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/core/visibility/RefCountedVisibilityControl.h"
#include "game/kit/Objects.h"
#include "game/saving/UIPopup.h"
#include "game/saving/folder/AtExit.h"
#include "game/saving/slots/cloud/CloudSlotControllerVar.h"
#include "game/saving/slots/cloud/ICloudSlotController.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/local/SaveSlotControllerVar.h"
#include "game/saving/slots/screens/DeleteGamePopup.h"
#include "game/saving/slots/screens/EditProfilePanel.h"
#include "game/saving/slots/screens/FamilyQuestion.h"
#include "game/saving/slots/screens/SlotSelectionPanel.h"
#include "game/saving/slots/sync/ChangeSlotLogic.h"
#include "game/saving/slots/sync/SyncUtilities.h"

// Nobody awaits these operations: an error ends one and reaches the log.

void SlotSelectionPanel::PickSlot(SlotSelectionElement* entry) {
    Operate(&SlotSelectionPanel::PickAsync, entry->LocalSlot);
}

void SlotSelectionPanel::DeleteSlot(SlotSelectionElement* entry) {
    Operate(&SlotSelectionPanel::DeleteAsync, entry->LocalSlot);
}

void SlotSelectionPanel::EditSlot(SlotSelectionElement* entry) {
    Operate(&SlotSelectionPanel::EditAsync, entry->LocalSlot);
}

void SlotSelectionPanel::CreateNew() {
    if (isOperating) return;
    Operate(&SlotSelectionPanel::CreateAsync, _saveSlotController->Value()->CreateNew(_cloudSlotController->Account()));
}

Task<> SlotSelectionPanel::Operate(Task<> (SlotSelectionPanel::*operation)(Local), Local slot) {
    if (std::exchange(isOperating, true)) co_return;
    ++operations;
    AtExit<std::function<void()>> done([this] {
        isOperating = false;
        --operations;
        ++operationsEnded;
    });
    Task<> running = (this->*operation)(slot);
    try {
        co_await running;
    } catch (const FileError&) {
        TellOfFullDisk();
        throw;
    }
}

void SlotSelectionPanel::BringBack() { BringBackAsync(); }

Task<> SlotSelectionPanel::BringBackAsync() {
    SaveSlotList missing = _saveSlotController->Value()->GetSlots();
    std::erase_if(missing, [this](const Local& slot) { return !IsMissing(slot); });
    const auto isOthers = [this](const Local& slot) { return !slot->Account.empty() && !IsOurs(slot); };
    if (!std::ranges::all_of(missing, isOthers)) std::erase_if(missing, isOthers);
    const std::shared_ptr<ICloudSlotController> cloud = _cloudSlotController->Value();
    const bool isReachable = _cloudSlotController->IsReachable() && cloud;
    if (isReachable) {
        const bool isWanted = co_await _familyQuestion->AskAsync(cloud, missing);
        if (!isWanted) co_return;
    }
    try {
        for (const Local& slot : missing) slot->MarkUnsent(isReachable ? cloud->Account() : slot->Account);
    } catch (const FileError&) {
        TellOfFullDisk();
    }
    _tokenSource.Cancel();
    OnEnabled();
}

void SlotSelectionPanel::TellOfFullDisk() {
    if (IsAlive()) _fullDisk->Show();
}

void SlotSelectionPanel::StopWaiting() {
    if (!_cloudNotice->IsActive()) return;  // the scene is about to change
    waiting.Cancel();
    Close();
}

/// Says what a child waits for, and offers the way out, until it is dropped.
static AtExit<std::function<void()>> Tell(Ref<SceneObject> notice) {
    Kit::Show(notice);
    return AtExit<std::function<void()>>([notice] { Kit::Hide(notice); });
}

auto SlotSelectionPanel::SyncAsync(Local slot) -> Task<SyncSaveBehaviour::SyncStatus> {
    auto notice = Tell(_cloudNotice);
    co_return co_await _syncSaveBehaviour->SyncBriefly(slot, waiting.Token());
}

Task<> SlotSelectionPanel::SendAsync(Local slot) {
    RefCounter::Handle busy = _changingSlotNotify->GetShowHandle();
    co_await SyncAsync(slot);
}

Task<> SlotSelectionPanel::PickAsync(Local slot) {
    if (slot == Current()) co_return;
    RefCounter::Handle busy = _changingSlotNotify->GetShowHandle();
    if (EntryOf(slot)->CloudSlot) {
        if (_syncSaveBehaviour->IsSyncing()) Log::Error("Already syncing!");
        Log::Info("Syncing " + slot->SyncedSlotName);
        co_await SyncAsync(slot);
        Refresh(slot);
        if (!SyncUtilities::IsUntouched(*Current())) {
            Log::Info("Syncing " + Current()->SyncedSlotName);
            co_await SyncAsync(Current());
        }
    }
    if (!_saveSlotController->Value()->TryGetSlot(slot->SlotId, slot)) co_return;  // deleted meanwhile
    co_await _changeSlotLogic->ChangeSlotAsync(slot);
    Close();
}

Task<> SlotSelectionPanel::DeleteAsync(Local slot) {
    if (slot == Current()) co_return;
    _deleteGamePopup->ShowSlot(*slot);
    bool isWanted = co_await _deleteGamePopup->WaitUserAcceptAsync();
    if (!isWanted) co_return;

    RefCounter::Handle busy = _changingSlotNotify->GetShowHandle();
    if (_cloudSlotController->IsReachable()) co_await DeleteInCloudAsync(slot, EntryOf(slot)->CloudSlot);
    else if (slot->WasSynced()) Log::Info("Internet not reachable, skipping cloud delete.");
    if (slot == Current()) co_return;  // who left has picked that child meanwhile
    Forget(slot);
}

void SlotSelectionPanel::Forget(Local slot) {
    _saveSlotController->Value()->Delete(slot);
    if (auto entry = EntryOf(slot)) _slotsPool.ReleaseInstance(*entry);
}

Task<> SlotSelectionPanel::DeleteInCloudAsync(Local slot, Cloud copy) {
    auto notice = Tell(_cloudNotice);                                  // who leaves has still said yes: this goes on
    while (_syncSaveBehaviour->IsSyncing(slot)) co_await NextFrame();  // its end would write the child's record again
    if (copy) {
        co_await copy->DeleteSelfAsync();
    } else if (!slot->CloudName().empty()) {  // the list has not come, and would bring the child back
        try {
            copy = co_await CloudSlotControllerVar::Require(_cloudSlotController->Value())
                       .CreateSlotAsync(slot->CloudName(), CancelToken());
            co_await copy->DeleteSelfAsync();
        } catch (...) {  // nor will it come from a server that is gone
            Log::Exception(std::current_exception(), this);
        }
    }
}

Task<> SlotSelectionPanel::ShowEditorAsync(Local slot) {
    Ref<IVisibilityController> editor = _editProfile->VisibilityController();
    editor->SetVisible(true);
    _editProfile->SetTargetSlot(slot, _saveSlotController->Value()->GetSlots());
    while (editor && editor->State() != VisiblityState::Invisible) co_await NextFrame();
}

Task<> SlotSelectionPanel::EditAsync(Local slot) {
    co_await ShowEditorAsync(slot);
    if (!IsAlive() || !slot->IsDirty) co_return;
    Refresh(slot);
    RefCounter::Handle busy = _changingSlotNotify->GetShowHandle();
    auto status = co_await SyncAsync(slot);
    if (status != SyncSaveBehaviour::SyncStatus::Downloaded) co_return;
    co_await _changeSlotLogic->ChangeSlotAsync(Current());
    Close();
}

Task<> SlotSelectionPanel::CreateAsync(Local slot) {
    co_await ShowEditorAsync(slot);
    if (!slot->HasRecord()) co_return Forget(slot);  // the editor was closed without saving
    if (!IsAlive()) co_return;
    RefCounter::Handle busy = _changingSlotNotify->GetShowHandle();
    try {
        if (!SyncUtilities::IsUntouched(*Current())) co_await SyncAsync(Current());
    } catch (const Cancelled&) {
        throw;
    } catch (...) {
        Log::Exception(std::current_exception(), this);
    }
    try {
        co_await _changeSlotLogic->ChangeSlotAsync(slot);
    } catch (const FileError&) {  // there is room for its name, but not for its rooms
        Forget(slot);
        throw;
    }
    Close();
}
