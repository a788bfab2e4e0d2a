#pragma once
#include <functional>
#include <set>
#include <string>
#include "game/saving/folder/BuiltRooms.h"
#include "game/saving/folder/LostRooms.h"
#include "game/saving/folder/TodaysNumbers.h"
#include "game/serialization/assets/RuntimeAssetDatabase.h"
#include "game/serialization/field/SerializerInput.h"
#include "game/serialization/field/SerializerOutput.h"

class SharingSerializationHelper;

/// The folder that the games on a device share, as one game sees it: where things lie, the lock, and how a file is
/// written and read.
///
///     Save.json  assetsData.assets  assetsData.lock  Numbers.today  ROOM.roominfo (shared rooms)
///     GAME/Save.json  ROOM.roominfo  Other.data  SharedSceneObjectsList.json  ImportedSharedSceneObjectsList.json
///     GAME/Restore/ORIGIN_ID.blueprint
///     SharedObjects/GAME.objects  GAME.objects.meta
///
/// All of it belongs to one child. `ChildrensRooms` keeps what the others have, `BuiltRooms` what nobody has changed.
class ShareFolder {
public:
    static constexpr const char* ListName = "SharedSceneObjectsList.json";
    static constexpr const char* RestoreName = "Restore";

    const std::string directory, game;
    const std::string myGameDirectory, sharedContentPath, restorePath;
    const std::string myGameSharableList, othersGameSharableList;
    RuntimeAssetDatabase assets;
    std::set<std::string> restoredFiles;  // what the scene has from them is in no room's file yet
    TodaysNumbers numbers{*this};
    BuiltRooms builtRooms{*this};
    LostRooms lostRooms{*this};

    ShareFolder(std::string directory, std::string game);
    void CreateDirectories();

    /// The file interface that is in use at that moment. What goes through this during a save is part of the save; what
    /// must be kept even if that fails goes through `AppFileInterface`.
    static IFileInterface& Files();
    static SharingSerializationHelper& Serializers();

    /// Keeps the other games out while it lives, and waits for as long as one of them is in. One inside another
    /// changes nothing.
    class Lock {
    public:
        explicit Lock(ShareFolder& folder);
        Lock(const Lock&) = delete;
        ~Lock();

    private:
        RuntimeAssetDatabase* taken = nullptr;
    };

    /// Under the lock: all that `write` does to files reaches the folder, or nothing does. One inside another is
    /// part of it.
    void Transaction(const std::function<void()>& write);

    /// All that belongs to a child's world. The records of resets and builds stay for the next one, as do the lock and
    /// the shared pictures.
    std::vector<std::string> World() const;
    /// Copies files into the folder "v4-before-reset", in place of those that lie there. Without any room among them
    /// there is nothing to bring back, and the old ones stay.
    void PutAside(const std::vector<std::string>& paths);
    /// Into the same places below another folder. One that cannot be read is set aside.
    static void Copy(const std::vector<std::string>& paths, const std::string& from, const std::string& to);

    void Write(const std::string& path, const std::function<void(SerializerOutput&)>& write);
    /// Null when `read` went well. Its error means that the bytes are damaged; only a `FileError` is thrown.
    std::exception_ptr TryRead(Bytes bytes, const std::function<void(SerializerInput&)>& read);
    /// False when the file is missing, or unreadable or damaged: then it is set aside.
    bool Read(const std::string& path, const std::function<void(SerializerInput&)>& read);
    /// Whether the last save had that file of this game. Complains when it is gone.
    bool WasSaved(const std::string& path);

    // One object with everything below it. What is read sleeps in no scene until it is activated.
    void WriteObject(SerializerOutput& output, SceneObject& root);
    Ref<SceneObject> ReadObject(SerializerInput& input);

private:
    static inline IFileInterface* openSandbox = nullptr;  // of the transaction under way

    SerializerInput _reusableInput{8192};
    SerializerOutput _reusableOutput{409600};
    Bytes _reusableBytes;  // the rooms of a save are large, and come one after the other

    int CommitRank(const std::string& path) const;
};
