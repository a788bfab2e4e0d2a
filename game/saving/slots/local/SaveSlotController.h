#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

class SaveSlot;
struct ICloudSaveSlot;

using SaveSlotList = std::vector<std::shared_ptr<SaveSlot>>;

/// The slots on this device, a folder each. It reads them once and keeps the one list that the whole game shares.
class SaveSlotController {
public:
    static constexpr const char* SlotPrefsKey = "TargetSaveSlotID";  // in the app's settings

    static void SetPlaying(const SaveSlot& slot);  // the game goes on with it at the next start
    static std::string Playing();                  // that slot's id

    explicit SaveSlotController(std::string saveDirectory) : _saveDirectory(std::move(saveDirectory)) {}

    const SaveSlotList& GetSlots();  // one whose record is damaged or lost gets a new one
    bool TryGetSlot(const std::string& slotId, std::shared_ptr<SaveSlot>& slot);
    /// Of the family that has logged in, if there is one. It reaches the disk with its first dirty write.
    std::shared_ptr<SaveSlot> CreateNew(const std::string& account = "");
    /// A new slot with the content of a cloud slot. When the copy fails, nothing is left of it.
    std::shared_ptr<SaveSlot> CreateFrom(const ICloudSaveSlot& cloud);
    /// With its rooms; true when a folder went. It needs no room on the disk. After a kill in the middle the child is
    /// gone, and the next start removes what is left.
    bool Delete(std::shared_ptr<SaveSlot> slot);

private:
    std::string _saveDirectory;
    std::optional<SaveSlotList> _slots;

    std::shared_ptr<SaveSlot> MakeSlot(const std::string& slotId) const;
    void ReadSlot(const std::string& folder);
    static bool HasLostRecord(const SaveSlot& slot);
    static void RemoveFiles(const SaveSlot& slot);
};
