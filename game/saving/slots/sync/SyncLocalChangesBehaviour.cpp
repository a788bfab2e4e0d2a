#include "game/saving/slots/sync/SyncLocalChangesBehaviour.h"
#include <algorithm>
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/FileError.h"
#include "engine/scene/Scenes.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/visibility/RefCountedVisibilityControl.h"
#include "game/core/world/WouldDisturb.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/local/SaveSlotControllerVar.h"
#include "game/saving/slots/local/SaveSlotVar.h"
#include "game/saving/slots/screens/SlotSelectionPanel.h"
#include "game/saving/slots/sync/ChangeSlotLogic.h"
#include "game/saving/slots/sync/SyncUtilities.h"

// One that the scene before has begun may still end in a download, and somebody has to act on that.
void SyncLocalChangesBehaviour::Start() {
    const std::shared_ptr<SaveSlot>& slot = _saveSlotVar->Value();
    isOwed = _syncSaveBehaviour->TakeLeftBehind(slot).has_value();
    if (_syncSaveBehaviour->IsSyncing(slot)) _task = _syncSaveBehaviour->TrySync(slot);
}

void SyncLocalChangesBehaviour::Update() {
    if (_task && _task->IsDone()) TakeOutcome();
    const std::shared_ptr<SaveSlot>& slot = _saveSlotVar->Value();
    if (!slot) return;
    MakeWay();
    if (!_task && (_task = _syncSaveBehaviour->TakeLeftBehind(slot))) isOwed = true;
    if (_timeAccumulator > 0) {
        _timeAccumulator -= Clock::FrameTime;
        return;
    }
    _timeAccumulator = _syncDelay;
    WriteWaiting();
    if (!_syncSaveBehaviour->IsReachable() || _syncSaveBehaviour->IsSyncing()) return;
    if (slot->IsDirty || isOwed) _task = _syncSaveBehaviour->TrySync(slot);
    else if (!SlotSelectionPanel::IsAnyAtWork()) _syncSaveBehaviour->SendOther(slot);
}

void SyncLocalChangesBehaviour::TakeOutcome() {
    Task<SyncSaveBehaviour::SyncStatus> task = *std::exchange(_task, std::nullopt);
    if (task.IsFaulted()) {
        _timeAccumulator = _errorDelay;
        return Log::Try([&] { task.Result(); }, this);
    }
    if (task.Result() >= SyncSaveBehaviour::SyncStatus::AlreadySynced) isOwed = false;
    _timeAccumulator = isOwed && !_saveSlotVar->Value()->IsDirty ? _errorDelay : _syncDelay;
    if (task.Result() != SyncSaveBehaviour::SyncStatus::Downloaded) return;
    _progressHandle = _syncVisibility->GetShowHandle();
    _changeSlotLogic->ChangeSlotAsync(_saveSlotVar->Value());
}

void SyncLocalChangesBehaviour::MakeWay() {
    if (isMakingWay || !ZDSharing::Instance().loadedFirstTime) return;
    std::shared_ptr<SaveSlot> latest;
    for (const auto& slot : _syncSaveBehaviour->_saveSlotController->Value()->GetSlots())
        if (slot->WasSynced() && !slot->IsHidden && (!latest || latest->LastWrite < slot->LastWrite)) latest = slot;
    if (!latest || !SyncUtilities::IsUntouched(*_saveSlotVar->Value())) return;  // which asks the disk
    if (WouldDisturb() || Scenes::First<SlotSelectionPanel>()) return;
    isMakingWay = true;
    _changeSlotLogic->ChangeSlotAsync(latest);
}

void SyncLocalChangesBehaviour::SyncNow() {
    _timeAccumulator = -1;
    Update();
}

void SyncLocalChangesBehaviour::OnFocus(bool focused) {
    if (focused) _timeAccumulator = std::min(_timeAccumulator, _syncDelay);
}

void SyncLocalChangesBehaviour::OnPause(bool paused) {
    if (paused) WriteWaiting();
}

void SyncLocalChangesBehaviour::WriteWaiting() {
    for (const std::shared_ptr<SaveSlot>& slot : _syncSaveBehaviour->_saveSlotController->Value()->GetSlots()) {
        try {
            slot->WriteWaiting();
        } catch (const FileError&) {  // the log knows
        }
    }
}

void SyncLocalChangesBehaviour::Describe(TypeBuilder<SyncLocalChangesBehaviour>& type) {
    type.Name("Game", "SaveSystem.Client.SyncLocalChangesBehaviour");
    type.Base<Component>();
    type.Field("_saveSlotVar", &SyncLocalChangesBehaviour::_saveSlotVar);
    type.Field("_syncSaveBehaviour", &SyncLocalChangesBehaviour::_syncSaveBehaviour);
    type.Field("_syncDelay", &SyncLocalChangesBehaviour::_syncDelay);
    type.Field("_errorDelay", &SyncLocalChangesBehaviour::_errorDelay);
    type.Field("_changeSlotLogic", &SyncLocalChangesBehaviour::_changeSlotLogic);
    type.Field("_syncVisibility", &SyncLocalChangesBehaviour::_syncVisibility);
    type.Method("SyncNow", &SyncLocalChangesBehaviour::SyncNow);
}
template struct Registered<SyncLocalChangesBehaviour>;
