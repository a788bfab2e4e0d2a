#pragma once
#include <functional>
#include <memory>
#include <string>
#include "engine/core/Event.h"
#include "engine/core/Question.h"
#include "game/core/Engine.h"

class RuntimeAssetDatabase;
class ShareFolder;
class ZDRoom;
class ZDShareItem;

/// Saves and loads the scene's state, in a folder that the games on one device share. It is there from its first
/// use on. With sharing off, `Save` does nothing and `Load` only raises `onAfterLoad`.
/// `game/saving/ZDSharing.cpp` does the work.
class ZDSharing : public Tracked {
public:
    static ZDSharing& Instance();
    static void AutoInitialize();  // once; a worker prepares the serializers while the game starts

    // Together they name the share folder.
    static inline std::string SharingVersionPrefix = "v", SharingVersion = "4";

    // Everyone is called; errors are logged.
    Event<> onBeforeSave;  // bring everything to rest
    Event<> onAfterSave;
    Event<> onBeforeLoad;
    Event<> onAfterLoad;  // what was restored has started, and all saved references are bound

    // An error of a listener fails the save.
    Event<ZDRoom*> beforeRoomSave;
    Event<ZDRoom*, const std::string&> afterRoomSave;  // with the path of its file
    Question<ZDRoom*> shouldLoad;                      // never asked

    Question<> hasPlayed;  // a no: nothing has happened yet that is worth a save

    bool beforeSave = false;       // while onBeforeSave is raised
    bool IsLoading = false;        // from onBeforeLoad until onAfterLoad is over
    bool loadedFirstTime = false;  // the scene shows what was saved; until then it is never saved

    void SetupSharing();  // at each start of a scene
    /// All of it reaches the share folder, or nothing does and the error is thrown.
    void Save();
    /// Everything the first time; after a pause only what other games may have changed.
    void Load();
    /// Every location begins anew, or none does. The player wants it.
    void DeleteAllSavesOfGames();
    /// Another child plays. What was saved of all locations is put aside for the one before, and that child's own comes
    /// back, or it begins in new rooms. All of this happens, or nothing does and the error is thrown.
    void ChangeChild(const std::string& slotId);
    void DeleteRoomsOf(const std::string& slotId);  // of a child who is not playing
    std::string WhoseRooms();                       // of which child the saved rooms are; empty before the first change

    const std::string& ShareFolderDirectory();  // below the file interface in use; made when missing
    // With sharing off: empty, null and false.
    std::string MyGameDirectory() const;
    RuntimeAssetDatabase* AssetDatabase() const;
    bool HasOwnList() const;  // this game was saved since the last reset

    // Called for each object that comes home from another game.
    template <class L, class M> void StartListenLoadObjectFromRestore(L* listener, void (M::*func)(ZDShareItem*)) {
        onLoadedFromRestore.AddOnce(listener, func);
    }
    template <class L, class M> void StopListenLoadObjectFromRestore(L* listener, void (M::*func)(ZDShareItem*)) {
        onLoadedFromRestore.Remove(listener, func);
    }
    /// Sends it home and takes it out of this game. When that throws, it is still here.
    void SaveToRestoreFolder(ZDShareItem* shareItem);

private:
    Event<ZDShareItem*> onLoadedFromRestore;
    std::shared_ptr<ShareFolder> folder;  // none until sharing was set up
    std::string _shareFolderDirectory;
    std::weak_ptr<void> _cachedFileInterface;  // for which that was worked out
    bool isSaving = false;
    bool lastLoadFailed = false;

    std::shared_ptr<ShareFolder> OpenFolder();
    void SaveScene();
    bool LoadScene();  // false: the scene is out of date and is being built anew
    void LoadSavedState();
    void ReloadScene();
    /// What is removed can be brought back, from a folder beside the shared one.
    void BeginAnew(bool mayMakeRoom);
    /// In one transaction, of which other games are told as of a reset. `mayMakeRoom`: it has to succeed on a full
    /// disk.
    void ChangeWorld(ShareFolder& where, bool mayMakeRoom, const std::function<void()>& change);
};
