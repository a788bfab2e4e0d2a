#include "game/saving/slots/savers/SceneSummarySaver.h"
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDGameManager.h"
#include "game/saving/folder/ChildrensRooms.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/local/SaveSlotVar.h"
#include "game/saving/slots/sync/SyncSaveBehaviour.h"
#include "game/saving/slots/sync/SyncUtilities.h"

void SceneSummarySaver::Start() {
    _saveSlot = _saveSlotVar->Value();
    if (!_saveSlot) throw std::runtime_error("There is no current save slot");
    _syncSaveBehaviour->BeforeSync.Add(this, &SceneSummarySaver::BeforeSync);
    _saveSlotVar->ValueChanged.Add(this, &SceneSummarySaver::SlotChanged);
    ZDSharing::Instance().hasPlayed.Add(this, &SceneSummarySaver::HasPlayed);
    ZDSharing::Instance().onAfterSave.Add(this, &SceneSummarySaver::Save);
    ZDGameManager::Instance()->onBeforeReset.Add(this, &SceneSummarySaver::BeforeReset);
}

bool SceneSummarySaver::TakeTurnToApply() {
    return _saveSlot->TakeDownload(_saveKey) || !ZDSharing::Instance().HasOwnList();
}

bool SceneSummarySaver::HasPlayed() { return !SyncUtilities::IsUntouched(*_saveSlot); }

// Who has done nothing makes way for a child from the cloud, and stays beside one who was made here.
void SceneSummarySaver::SlotChanged(SaveSlotVar* variable) {
    if (HasPlayed() || !variable->Value()->WasSynced()) Save();
}

// Only the first write into a slot is a dirty one, without which the slot would not be listed at the next start.
void SceneSummarySaver::Save() {
    if (!_loaded || _saveSlot->IsDownloadWaiting(_saveKey)) return;
    Log::Try(
        [&] {
            _saveSlot->Set(_saveKey, ToBytes(Summary()), !_saveSlot->HasRecord());
            ChildrensRooms().NoteWhose(_saveSlot->SlotId);  // not before the next start can find that child
        },
        this);
}

void SceneSummarySaver::BeforeSync(SyncSaveBehaviour*, SaveSlot* slot) {
    if (slot == _saveSlot.get() && slot->IsDirty) Save();
}

void SceneSummarySaver::BeforeReset(Object*) { _loaded = false; }

void SceneSummarySaver::Describe(TypeBuilder<SceneSummarySaver>& type) {
    type.Name("Game", "SaveSystem.Client.SceneSummarySaver");
    type.Base<Component>();
    type.Field("_saveSlotVar", &SceneSummarySaver::_saveSlotVar);
    type.Field("_saveKey", &SceneSummarySaver::_saveKey);
    type.Field("_syncSaveBehaviour", &SceneSummarySaver::_syncSaveBehaviour);
}
template struct Registered<SceneSummarySaver>;
