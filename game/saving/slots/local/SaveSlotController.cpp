#include "game/saving/slots/local/SaveSlotController.h"
#include <algorithm>
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/saving/folder/ChildrensRooms.h"
#include "game/saving/slots/local/SaveSlot.h"
#include "game/saving/slots/sync/SyncUtilities.h"

void SaveSlotController::SetPlaying(const SaveSlot& slot) { Settings::Set(SlotPrefsKey, slot.SlotId); }
std::string SaveSlotController::Playing() { return Settings::GetText(SlotPrefsKey); }

const SaveSlotList& SaveSlotController::GetSlots() {
    if (_slots) return *_slots;
    _slots.emplace();
    for (const std::string& folder : Files::ListFolders(_saveDirectory)) Log::Try([&] { ReadSlot(folder); });
    return *_slots;
}

void SaveSlotController::ReadSlot(const std::string& folder) {
    const std::string path = Files::Join(folder, SaveSlot::RecordFileName);
    std::shared_ptr<SaveSlot> slot = MakeSlot(folder.substr(folder.rfind('/') + 1));
    if (Files::FileExists(Files::Join(folder, SaveSlot::DeletedFileName))) return RemoveFiles(*slot);
    if (!Files::FileExists(path) && !Files::FolderExists(path) && !HasLostRecord(*slot)) return;
    try {
        slot->ReadRecord();
    } catch (const std::exception& error) {
        Log::Error("The save slot " + folder + " gets a new record: " + error.what());
        Log::Try([&] { slot->MarkDirty(); });  // on a full disk the child is there all the same
    }
    _slots->push_back(slot);
    slot->FindBlocks();
}

// Without a record nothing was ever kept there, unless it has got lost.
bool SaveSlotController::HasLostRecord(const SaveSlot& slot) {
    const std::string second = Files::Join(slot._slotDirectory, SaveSlot::SecondRecordFileName);
    const bool hadRecord = Files::FileExists(second) || slot.SlotId == Playing();
    if (hadRecord && !slot.LoadAll().empty()) return true;
    return ChildrensRooms().AreAnyOf(slot.SlotId);
}

std::shared_ptr<SaveSlot> SaveSlotController::MakeSlot(const std::string& slotId) const {
    auto slot = std::make_shared<SaveSlot>(slotId);
    slot->_slotDirectory = Files::Join(_saveDirectory, slotId);
    return slot;
}

bool SaveSlotController::TryGetSlot(const std::string& slotId, std::shared_ptr<SaveSlot>& slot) {
    auto found = std::ranges::find(GetSlots(), slotId, &SaveSlot::SlotId);
    slot = found == GetSlots().end() ? nullptr : *found;
    return slot != nullptr;
}

std::shared_ptr<SaveSlot> SaveSlotController::CreateNew(const std::string& account) {
    GetSlots();
    std::shared_ptr<SaveSlot> slot = MakeSlot(SyncUtilities::GenerateGUID());
    slot->LastWrite = Date::Now();
    slot->Account = account;
    return _slots->emplace_back(slot);
}

std::shared_ptr<SaveSlot> SaveSlotController::CreateFrom(const ICloudSaveSlot& cloud) {
    std::shared_ptr<SaveSlot> slot = CreateNew();
    try {
        slot->CopyFrom(cloud);
    } catch (...) {
        Delete(slot);
        throw;
    }
    return slot;
}

bool SaveSlotController::Delete(std::shared_ptr<SaveSlot> slot) {
    if (!_slots || std::ranges::count(*_slots, slot) == 0) return false;
    const bool hasFolder = Files::FolderExists(slot->_slotDirectory);
    if (slot->HasRecord())
        Files::Move(Files::Join(slot->_slotDirectory, SaveSlot::RecordFileName),
                    Files::Join(slot->_slotDirectory, SaveSlot::DeletedFileName));
    std::erase(*_slots, slot);
    Log::Try([&] { RemoveFiles(*slot); });  // the child is gone already: an error would leave its card to be picked
    return hasFolder;
}

void SaveSlotController::RemoveFiles(const SaveSlot& slot) {
    ZDSharing::Instance().DeleteRoomsOf(slot.SlotId);
    if (!Files::FolderExists(slot._slotDirectory)) return;
    for (const std::string& file : Files::ListFiles(slot._slotDirectory))
        if (!file.ends_with(SaveSlot::DeletedFileName)) Files::DeleteFile(file);
    Files::DeleteFolder(slot._slotDirectory);
}
