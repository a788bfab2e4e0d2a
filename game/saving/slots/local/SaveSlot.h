#pragma once
#include <set>
#include <string>
#include <vector>
#include "engine/core/Date.h"
#include "game/saving/slots/local/SlotBlocks.h"

struct ICloudSaveSlot;

/// The record of a slot. A folder without it is no slot. It is there twice: with it would go the child's name in the
/// cloud, and the child would come back from there as another one.
struct StoredSlotData {
    std::string SlotName;  // in the cloud, since the first answer to an upload
    std::string LastSynchronizedChangeTag;
    bool IsDirty = false;
    int64_t LastWriteBinary = 0;  // see Date::ToBinary
    bool IsAside = false;
    std::string Account;
    std::string ChosenName;         // for the cloud, before the first upload
    std::string LastSent;           // what the last upload held, answered or not, or the last download
    std::vector<std::string> Keys;  // of its blocks, or nobody could tell one that got lost from one that never was

    static void Describe(TypeBuilder<StoredSlotData>& type);
};

/// One child's game on this device: a folder with a file for each block, and a record of how it stands to its copy
/// in the cloud. The rooms are not in it: see `folder/ChildrensRooms.h`. File errors reach the caller.
class SaveSlot {
public:
    static constexpr const char* DataExtension = ".data";
    static constexpr const char* RejectedExtension = ".not-kept";
    static constexpr const char* RecordFileName = "SlotData.json";
    static constexpr const char* SecondRecordFileName = "SlotDataAgain.json";
    static constexpr const char* DeletedFileName = "Deleted.json";  // what the record is called once it is deleted

    const std::string SlotId;               // the name of its folder
    std::string SyncedSlotName;             // of the cloud copy, at the last synchronisation
    std::string LastSynchronizedChangeTag;  // of the cloud copy, at the last synchronisation
    bool IsDirty = false;                   // has changes that the cloud lacks
    Date LastWrite;
    bool IsHidden = false;  // the cloud's list lacks it: kept whole with its rooms, and not shown
    std::string Account;    // the family's name in the cloud; empty for who was made without one

    explicit SaveSlot(std::string slotId) : SlotId(std::move(slotId)) {}

    bool WasSynced() const { return !SyncedSlotName.empty(); }
    /// Of the copy that the cloud has, or may have: the answer to its first upload may be lost. Empty before that.
    const std::string& CloudName() const { return WasSynced() ? SyncedSlotName : chosenName; }
    bool MayGoTo(const std::string& account) const;  // nobody without a family goes anywhere
    void Join(const std::string& account);           // a grown-up has sent it there
    /// Which copy has something that the other one lacks. With `Both`, the cloud's version is another one, and would
    /// replace something newer: changes that were not sent, or all that came since the server's folder was copied, when
    /// it goes on from that copy.
    enum class Newer { Neither, Device, Cloud, Both };
    Newer CompareWith(const ICloudSaveSlot& cloud) const;
    bool HasRecord() const;                       // without one it is forgotten when the program ends
    int Revision() const { return revision; }     // grows with every change of a block
    int DirtyChanges() const { return changes; }  // grows with every change that makes it dirty

    // A key is a plain file name; any other is refused with an error.
    bool TryGet(const std::string& key, Bytes& bytes) const;
    void Set(const std::string& key, const Bytes& bytes, bool dirty);  // the same bytes again change nothing
    /// A dirty write for what a child has earned: it counts at once, and where the disk refuses it, it is written as
    /// soon as there is room.
    void Keep(const std::string& key, const Bytes& bytes);
    void WriteWaiting();  // what the disk has refused, marks too
    bool Delete(const std::string& key, bool dirty);
    SlotBlocks LoadAll() const;
    void Reset();
    /// Keeps the copy that lost against the other one in the slot's folder, in place of the last such copy.
    void KeepRejected(const SlotBlocks& blocks) const;
    void MarkUnsent(const std::string& account);  // the cloud has lost it, or the family has a new name there
    void Hide();
    void BringBack();
    /// The cloud knows it. A copy that is just as this device has sent it is no news, whatever its tag: the answer was
    /// lost, or the upload was carried out twice.
    void SetFound(const ICloudSaveSlot& cloud);
    /// Blocks that the device has lost since come back. True when there were any: a running game has begun without
    /// them, and would write over them.
    bool TakeLost(const ICloudSaveSlot& cloud);
    void SetSending(const ICloudSaveSlot& cloud);  // before each upload

    /// `staysDirty`: something was written while the upload was on its way.
    void SetSynced(const ICloudSaveSlot& cloud, bool staysDirty = false);
    void CopyFrom(const ICloudSaveSlot& cloud);
    void CopyTo(ICloudSaveSlot& cloud) const;  // in memory only

    // A block that came from the cloud is newer than the running game until its saver has taken it.
    bool IsDownloadWaiting(const std::string& key) const { return downloaded.contains(key); }
    bool TakeDownload(const std::string& key) { return downloaded.erase(key) > 0; }

private:
    std::string _slotDirectory;
    std::string record;  // as the disk has it
    std::string chosenName, lastSent;
    std::set<std::string> keys;  // of its blocks, those that the device has lost too
    std::set<std::string> downloaded;
    SlotBlocks waiting;  // kept, but not yet on the disk
    int revision = 0, changes = 0;

    std::string PathOf(const std::string& key) const;
    void Write(const std::string& key, const Bytes& bytes, bool dirty);
    void MarkDirty();
    void ReadRecord();  // throws when both are damaged
    void FindBlocks();
    void TakeRecord(const std::string& text);
    void WriteRecord(Date time);  // unless the disk has the same

    friend class SaveSlotController;
};
