#include "game/saving/slots/local/SaveSlot.h"
#include <algorithm>
#include <filesystem>
#include <iterator>
#include <stdexcept>
#include <utility>
#include <vector>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "game/saving/slots/cloud/ICloudSaveSlot.h"
#include "game/saving/slots/local/FamilyNames.h"
#include "game/serialization/files/FileInterfaceExtensions.h"

namespace {
// Keys come from a server too, and become file names.
void RequirePlainKey(const std::string& key) {
    if (!Files::IsPlainName(key)) throw std::invalid_argument("This is no key for a save slot: " + Json::Write(key));
}
}

std::string SaveSlot::PathOf(const std::string& key) const {
    RequirePlainKey(key);
    return Files::Join(_slotDirectory, key + DataExtension);
}

/// A block that cannot be read costs only itself.
static std::optional<Bytes> ReadBlock(const std::string& path) {
    if (!Files::FileExists(path) && !Files::FolderExists(path)) return std::nullopt;
    try {
        return Files::ReadAll(path);
    } catch (const UnreadableFile& error) {
        Log::Error(path + " is damaged and was set aside: " + error.what());
        Files::SetAside(path);
        return std::nullopt;
    }
}

bool SaveSlot::HasRecord() const { return Files::FileExists(Files::Join(_slotDirectory, RecordFileName)); }

SaveSlot::Newer SaveSlot::CompareWith(const ICloudSaveSlot& cloud) const {
    if (LastSynchronizedChangeTag == cloud.ChangeTag()) return IsDirty ? Newer::Device : Newer::Neither;
    return IsDirty || cloud.ModificationDate() < LastWrite ? Newer::Both : Newer::Cloud;
}

bool SaveSlot::MayGoTo(const std::string& account) const { return FamilyNames::AreSame(Account, account); }

void SaveSlot::Join(const std::string& account) {
    Account = account;
    WriteRecord(LastWrite);
}

bool SaveSlot::TryGet(const std::string& key, Bytes& bytes) const {
    const auto kept = waiting.find(key);
    std::optional<Bytes> stored = kept != waiting.end() ? kept->second : ReadBlock(PathOf(key));
    bytes = stored.value_or(Bytes());
    return stored.has_value();
}

void SaveSlot::Set(const std::string& key, const Bytes& bytes, bool dirty) {
    if (Bytes stored; TryGet(key, stored) && stored == bytes) return;
    Write(key, bytes, dirty);
    waiting.erase(key);
}

void SaveSlot::Write(const std::string& key, const Bytes& bytes, bool dirty) {
    Files::CreateFolder(_slotDirectory);
    Files::Replace(PathOf(key), bytes);
    keys.insert(key);
    ++revision;
    if (!dirty) return;
    try {
        MarkDirty();
    } catch (...) {
        if (!HasRecord()) {  // a child whom the full disk refuses leaves nothing there
            Files::DeleteFile(PathOf(key));
            keys.erase(key);
        }
        throw;
    }
}

void SaveSlot::Keep(const std::string& key, const Bytes& bytes) {
    if (Bytes stored; TryGet(key, stored) && stored == bytes) return;
    waiting[key] = bytes;
    IsDirty = true;
    ++revision;
    ++changes;
    try {
        WriteWaiting();
    } catch (const FileError& error) {
        Log::Error(std::string("What was earned waits for room on the disk: ") + error.what());
    }
}

void SaveSlot::WriteWaiting() {
    for (; !waiting.empty(); waiting.erase(waiting.begin()))
        Write(waiting.begin()->first, waiting.begin()->second, true);
    if (HasRecord()) WriteRecord(LastWrite);
}

bool SaveSlot::Delete(const std::string& key, bool dirty) {
    std::string path = PathOf(key);
    const bool waited = waiting.erase(key) > 0, wasKept = keys.erase(key) > 0;
    if (!waited && !wasKept) return false;
    ++revision;
    if (dirty) Log::Try([&] { MarkDirty(); });  // first, or after a kill in between it would be missed
    Files::DeleteFile(path);
    return true;
}

SlotBlocks SaveSlot::LoadAll() const {
    SlotBlocks blocks = waiting;
    if (!Files::FolderExists(_slotDirectory)) return blocks;
    std::vector<std::string> paths = Files::ListFiles(_slotDirectory);
    // A folder where a block should be is damage, which is told.
    std::ranges::copy(Files::ListFolders(_slotDirectory), std::back_inserter(paths));
    for (const std::string& path : paths) {
        if (!path.ends_with(DataExtension)) continue;
        const std::string key = std::filesystem::path(path).stem();
        if (std::optional<Bytes> bytes; !blocks.contains(key) && (bytes = ReadBlock(path)))
            blocks[key] = std::move(*bytes);
    }
    return blocks;
}

void SaveSlot::Reset() {
    waiting.clear();
    if (!Files::FolderExists(_slotDirectory)) return;
    for (const std::string& key : std::set(keys)) Delete(key, false);
    MarkDirty();
}

void SaveSlot::KeepRejected(const SlotBlocks& blocks) const {
    for (const auto& [key, bytes] : blocks) RequirePlainKey(key);
    for (const std::string& path : Files::ListFiles(_slotDirectory))
        if (path.ends_with(RejectedExtension)) Files::DeleteFile(path);
    for (const auto& [key, bytes] : blocks) Files::Replace(Files::Join(_slotDirectory, key + RejectedExtension), bytes);
}

void SaveSlot::MarkUnsent(const std::string& account) {
    IsHidden = false;
    IsDirty = true;
    ++changes;
    Join(account);
}

void SaveSlot::Hide() {
    IsHidden = true;
    WriteRecord(LastWrite);
}

void SaveSlot::BringBack() {
    IsHidden = false;
    WriteWaiting();
}

static std::string FingerprintOf(const SlotBlocks& blocks) {
    std::string all;
    for (const auto& [key, bytes] : blocks) all += key + "/" + std::to_string(bytes.size()) + "/" + ToText(bytes);
    return std::to_string(FileInterfaceExtensions::Checksum(std::as_bytes(std::span(all))));
}

void SaveSlot::SetFound(const ICloudSaveSlot& cloud) {
    if (lastSent == FingerprintOf(cloud.Data())) {
        SyncedSlotName = cloud.SlotName();
        LastSynchronizedChangeTag = cloud.ChangeTag();
    }
    IsHidden = false;
    Account = cloud.Account();
    Log::Try([&] { WriteRecord(LastWrite); });  // on a full disk, what a child has earned still reaches the cloud
}

bool SaveSlot::TakeLost(const ICloudSaveSlot& cloud) {
    if (LastSynchronizedChangeTag != cloud.ChangeTag()) return false;
    bool wasAnyLost = false;
    for (const auto& [key, bytes] : cloud.Data()) {
        const bool wasDeleted = IsDirty && !keys.contains(key);  // which the cloud does not know yet
        if (Bytes stored; wasDeleted || TryGet(key, stored)) continue;
        Log::Error(PathOf(key) + " is gone, and comes back from the cloud");
        Log::Try([&] {  // on a full disk the rest goes on
            Set(key, bytes, false);
            wasAnyLost = true;
        });
    }
    return wasAnyLost;
}

void SaveSlot::SetSending(const ICloudSaveSlot& cloud) {
    chosenName = cloud.SlotName();
    lastSent = FingerprintOf(cloud.Data());
    const auto write = [this] { WriteRecord(LastWrite); };
    if (WasSynced()) Log::Try(write);  // as above
    else write();                      // sent under a name that is forgotten, the child would be there twice
}

void SaveSlot::SetSynced(const ICloudSaveSlot& cloud, bool staysDirty) {
    SyncedSlotName = cloud.SlotName();
    LastSynchronizedChangeTag = cloud.ChangeTag();
    lastSent = FingerprintOf(cloud.Data());
    IsDirty = staysDirty;
    IsHidden = false;
    Account = cloud.Account();
    WriteRecord(staysDirty ? LastWrite : cloud.ModificationDate());
}

void SaveSlot::CopyFrom(const ICloudSaveSlot& cloud) {
    for (const auto& [key, bytes] : cloud.Data()) RequirePlainKey(key);  // before anything is written
    Log::Info("Moving from cloud to local.");
    SlotBlocks before = LoadAll();
    if (!HasRecord()) {  // killed in the middle, this must not be another child than the cloud's
        chosenName = cloud.SlotName();
        WriteRecord(cloud.ModificationDate());
    }
    for (const auto& [key, bytes] : cloud.Data()) {
        Set(key, bytes, false);
        downloaded.insert(key);
    }
    for (const auto& [key, bytes] : before)
        if (!cloud.Data().contains(key)) Delete(key, true);
    std::erase_if(keys, [&](const std::string& key) { return !cloud.Data().contains(key); });  // nor is it missed
    SetSynced(cloud);
}

void SaveSlot::CopyTo(ICloudSaveSlot& cloud) const {
    Log::Info("Moving from local to cloud.");
    SlotBlocks local = LoadAll(), before = cloud.Data();
    for (const auto& [key, bytes] : local) cloud.Set(key, bytes);
    for (const auto& [key, bytes] : before)
        if (!local.contains(key) && !keys.contains(key)) cloud.Delete(key);  // what is lost here may be there still
}

void SaveSlot::MarkDirty() {
    IsDirty = true;
    ++changes;
    WriteRecord(Date::Now());
}

void SaveSlot::WriteRecord(Date time) {
    const std::vector<std::string> listed(keys.begin(), keys.end());
    const StoredSlotData data{
        SyncedSlotName, LastSynchronizedChangeTag, IsDirty, time.ToBinary(), IsHidden, Account, chosenName, lastSent,
        listed};
    const std::string text = Json::Write(data, true);
    if (text != record) {
        Files::CreateFolder(_slotDirectory);
        for (const char* name : {SecondRecordFileName, RecordFileName})
            Files::Replace(Files::Join(_slotDirectory, name), text);
        record = text;
    }
    LastWrite = time;
}

void SaveSlot::ReadRecord() {
    const std::string second = Files::Join(_slotDirectory, SecondRecordFileName);
    try {
        TakeRecord(Files::ReadText(Files::Join(_slotDirectory, RecordFileName)));
        if (Files::FileExists(second)) return;
    } catch (const std::exception& error) {
        if (!Files::FileExists(second)) throw;
        Log::Error("The record of the save slot " + _slotDirectory + " is damaged: " + error.what());
        TakeRecord(Files::ReadText(second));
    }
    record.clear();
    Log::Try([&] { WriteRecord(LastWrite); });
}

void SaveSlot::TakeRecord(const std::string& text) {
    const auto stored = Json::Read<StoredSlotData>(text);
    SyncedSlotName = stored.SlotName;
    LastSynchronizedChangeTag = stored.LastSynchronizedChangeTag;
    IsDirty = stored.IsDirty;
    LastWrite = Date::FromBinary(stored.LastWriteBinary);
    IsHidden = stored.IsAside;
    Account = stored.Account;
    chosenName = stored.ChosenName;
    lastSent = stored.LastSent;
    keys = {stored.Keys.begin(), stored.Keys.end()};
    std::erase_if(keys, [](const std::string& key) { return !Files::IsPlainName(key); });  // of a damaged record
    record = text;
}

void SaveSlot::FindBlocks() {
    const SlotBlocks found = LoadAll();
    for (const std::string& key : keys)
        if (!found.contains(key)) Log::Error(PathOf(key) + " is missing");
    for (const auto& [key, bytes] : found) keys.insert(key);
}

void StoredSlotData::Describe(TypeBuilder<StoredSlotData>& type) {
    type.Name("Game", "SaveSystem.StoredSlotData");
    type.Field("SlotName", &StoredSlotData::SlotName);
    type.Field("LastSynchronizedChangeTag", &StoredSlotData::LastSynchronizedChangeTag);
    type.Field("IsDirty", &StoredSlotData::IsDirty);
    type.Field("LastWriteBinary", &StoredSlotData::LastWriteBinary);
    type.Field("IsAside", &StoredSlotData::IsAside);
    type.Field("Account", &StoredSlotData::Account);
    type.Field("ChosenName", &StoredSlotData::ChosenName);
    type.Field("LastSent", &StoredSlotData::LastSent);
    type.Field("Keys", &StoredSlotData::Keys);
}
template struct Registered<StoredSlotData>;
