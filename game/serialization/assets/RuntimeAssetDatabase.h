#pragma once
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>
#include "game/serialization/IFileInterface.h"
#include "game/serialization/containers/IntDictionary.h"
#include "game/serialization/field/SerializerInput.h"
#include "game/serialization/field/SerializerOutput.h"

/// Gives every asset one number that all games on the device agree on. The numbers are places in one shared
/// file, which also holds the textures and sounds themselves for games that do not carry them.
///
/// Only one game at a time uses the file; whoever reads or writes saves locks it first.
class RuntimeAssetDatabase {
public:
    RuntimeAssetDatabase(std::string databaseFile, std::string lockFile);
    ~RuntimeAssetDatabase();

    /// False while another game holds it: try again. Any other hindrance is thrown.
    bool TryLockDatabaseFile();
    void UnlockDatabaseFile();
    bool IsLocked() const { return data.has_value(); }

    // With the lock.
    void LoadChanges();                        // what other games added
    void LoadContainerDatas(const ResourcesContainer& container);          // this game's own assets; new ones are added
    void DeleteExistingDataAndReset();

    void ResetLocalContainerDatas();
    void CleanCacheData();                     // forgets what was destroyed

    int32_t GetUniqueIdForAsset(const Object& asset) const;                // 0 when it has none
    Object* GetCachedLocalAsset(int32_t identifier);       // this game's own; null when it has none, as below
    Object* GetCachedDiskAsset(int32_t identifier);        // or made from the file, once
    Object* ReadDiskAsset(int32_t identifier);             // made anew
    Object* GetCachedObject(int32_t identifier);           // made earlier
    void CacheObject(const Object& asset, int32_t identifier);

private:
    struct AssetMetadata {
        uint8_t kind;
        int32_t hash, size;
        int64_t position;                      // of its content
        int32_t loaded = 0;                    // the object made from it last
    };

    std::string databaseFile, lockFile;
    std::unique_ptr<ILockFile> lock;
    std::optional<FileByteStream> data;        // open while locked
    std::vector<AssetMetadata> entries;        // the first has number 1
    std::unordered_map<int32_t, int32_t> identifiers;      // by object
    IntDictionary<int32_t> localAssets{512};   // objects by number
    SerializerInput input{8192};
    SerializerOutput output{8192};

    AssetMetadata* Find(int32_t identifier);
    void ReadEntries();
    AssetMetadata Append(Object& asset, int32_t hash);
    void WriteCount();
};
