#pragma once
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>
#include "game/serialization/assets/ResourcesContainer.h"
#include "game/serialization/field/ByteStream.h"
#include "game/serialization/field/SerializerInput.h"
#include "game/serialization/files/IFileInterface.h"

class TravellersAhead;

/// Gives every asset one number that all games on the device agree on. The numbers are places in one shared
/// file, which also holds the pictures and sounds themselves for games that do not have them.
///
/// Only one game at a time uses the file: whoever reads or writes saves locks it first. Notes beside it tell which
/// asset has which number, so a damaged file costs no more than the pictures that this game does not have itself.
class RuntimeAssetDatabase {
public:
    RuntimeAssetDatabase(std::string databaseFile, std::string lockFile);
    ~RuntimeAssetDatabase();

    /// False while somebody else holds it: try again. Any other hindrance is thrown.
    bool TryLockDatabaseFile();
    void UnlockDatabaseFile();
    bool IsLocked() const { return _dataStream.has_value(); }

    // With the lock.
    void LoadChanges();  // what other games added
    /// This game's own assets; new ones are added. They also answer to the numbers they had before they were edited.
    void LoadContainerDatas(const ResourcesContainer& container);
    /// On a full disk new assets have numbers that nobody else knows: before a save they are added, or it must not name
    /// them.
    void AddNew();
    bool AreAllAdded() const { return _stored == _metadata.size() && !HaveNumbersChanged(); }
    /// Another game has given them to other assets: the scene must begin anew.
    bool HaveNumbersChanged() const { return _localNumbers.empty() && !_localAssets.empty(); }
    void DeleteExistingDataAndReset();
    /// On a full disk: cuts off what this game put there last. The next `LoadContainerDatas` makes it again.
    void MakeRoom();
    bool IsEmpty() const { return _metadata.empty(); }
    size_t Fingerprint() const;  // of this game's own assets as they are today, and of their numbers

    void ResetLocalContainerDatas();  // forgets this game's own assets
    void CleanCacheData();            // forgets what was destroyed

    // 0 is no number. These answer none for a number without object.
    int32_t GetUniqueIdForAsset(const Object& asset) const;
    int32_t GetUniqueIdForPicture(const Sprite& sprite) const;  // of what it shows, cut out of its page
    Object* GetCachedLocalAsset(int32_t identifier);            // this game's own
    Object* GetCachedDiskAsset(int32_t identifier);             // made from the file, once
    Object* ReadDiskAsset(int32_t identifier);                  // made anew; none when it is damaged
    Object* GetCachedObject(int32_t identifier);                // made earlier
    void CacheObject(const Object& asset, int32_t identifier);

    bool IsFormerNumber(int32_t identifier);  // of an asset of this game that has been edited since
    /// Answers `found`. A number that a save holds and that led to nothing is logged, once.
    Object* ReportIfNone(Object* found, int32_t identifier);

private:
    enum class AssetKind : uint8_t { HeaderOnly, Texture, AudioClip };  // file format

    struct AssetMetadata {
        AssetKind TypeId;
        int32_t AssetHashCode;
        int32_t DataSize;
        int64_t StreamPosition;        // of its data
        int32_t LoadedInstanceID = 0;  // of the object that stands for it now
        const ContainerEntry* local = nullptr;
        bool isMissing = false;  // in the file, which was damaged or does not have it yet
        bool isReported = false;
    };
    struct Encoded {
        AssetKind kind = AssetKind::HeaderOnly;
        engine::Bytes bytes;
    };

    std::string _databaseFile, _lockFile, _numbersFile;
    std::unique_ptr<ILockFile> _fileLock;
    std::optional<FileByteStream> _dataStream;  // open while locked
    std::vector<AssetMetadata> _metadata;       // the first has number 1
    size_t _stored = 0;                         // so many of them have their numbers for all games
    int64_t _dataEnd = 4;                       // behind the last whole entry
    std::vector<ContainerEntry> _localAssets;
    std::unordered_multimap<std::string, std::pair<std::string, int32_t>> _localNumbers;  // name: type and number
    std::unordered_map<int32_t, int32_t> _instanceToIdentifier;

    AssetMetadata* Find(int32_t identifier);
    std::unordered_map<int32_t, int32_t> NumbersByHash() const;
    int32_t LocalNumber(const Type& type, const std::string& name) const;
    int32_t NumberInBlueprint(const SceneObject& part) const;
    void RecallFormerAssets();
    static std::optional<AssetMetadata> ReadHeader(SerializerInput& input);
    std::vector<AssetMetadata> ReadNumbers() const;
    void WriteNumbers() const;
    void WriteMissing();
    void MakeMissing();
    static void Encode(const ContainerEntry& entry, TravellersAhead& ahead, Encoded& result);  // which is empty
    void Append(AssetMetadata& entry, const Encoded& content);
    void WriteCounters(size_t entriesInFile);
};
