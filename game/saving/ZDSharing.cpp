#include "game/core/sharing/ZDSharing.h"
#include <algorithm>
#include "engine/core/Date.h"
#include "engine/core/Log.h"
#include "engine/core/Stopwatch.h"
#include "engine/device/Device.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/scene/AssetMemory.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/frame/StartUp.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/resting/LostThings.h"
#include "game/core/sharing/SaveFolderNameBehaviour.h"
#include "game/core/spawners/Stocks.h"
#include "game/core/world/ZDGameManager.h"
#include "game/runtime/device/RuntimeGameInformations.h"
#include "game/runtime/scenes/SceneMetaBehaviour.h"
#include "game/saving/ZDSaveManager.h"
#include "game/saving/folder/AtExit.h"
#include "game/saving/folder/ChildrensRooms.h"
#include "game/saving/folder/ResourceContainerProvider.h"
#include "game/saving/folder/SceneFiles.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/saving/slots/local/SaveSlotController.h"
#include "game/saving/travel/CharacterFiles.h"
#include "game/saving/travel/RestoreFolder.h"
#include "game/saving/travel/SharedLists.h"
#include "game/saving/travel/Travellers.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/files/AppFileInterface.h"
#include "game/serialization/files/FileInterfaceSandbox.h"
#include "game/serialization/graph/SpriteProvider.h"

// A scene that names no save folder, as a bare stage, has no `folder`: all events are raised, and no file is touched.

namespace {
const bool sharingInitializes = StartUp::AfterFirstScene(0, &ZDSharing::AutoInitialize);

bool IsSharingOn() {
    auto game = ZDGameManager::Instance();
    return game && game->enableSharing;
}

void SafeInvoke(const Event<>& event) {
    Log::Try([&] { event.SafeInvoke(); });
}

void RaiseSaveEvent(const Event<>& event) {
    auto complain = [](const std::exception_ptr& error) {
        Log::Error("Please stop testing sharing and wait for a bugfix of this error: " + TextOf(error));
    };
    try {
        event.SafeInvoke();
    } catch (const Errors& several) {
        std::ranges::for_each(several.all, complain);
    } catch (...) {
        complain(std::current_exception());
    }
}

template <class F> void LoadPhase(const char* label, F run) {
    Stopwatch watch;
    run();
    Log::Info(label + std::to_string(watch.Milliseconds()));
}

// Gives this app's assets their numbers.
void LoadContainer(ShareFolder& folder) {
    folder.assets.ResetLocalContainerDatas();
    SpriteProvider::ClearCache();
    Ref<ResourceContainerProvider> provider;
    if (!SceneMetaBehaviourExtensions::TryGetAttachedSceneObject(ZDGameManager::Instance()->Owner(), provider))
        return Log::Error("ResourceContainerProvider is not attached to scene!");
    if (folder.assets.IsEmpty() && ZDSharing::Instance().HasOwnList())
        throw std::runtime_error("The shared asset database is gone, and the saves name their pictures by its numbers");
    folder.assets.LoadContainerDatas(*provider->GetAsset());
}
}

// ---- setting up

ZDSharing& ZDSharing::Instance() {
    static ZDSharing& sharing = *new ZDSharing;  // outlives the last scene's callbacks
    return sharing;
}

void ZDSharing::AutoInitialize() { ShareFolder::Serializers().InitializeSerializer(); }

const std::string& ZDSharing::ShareFolderDirectory() {
    if (AppFileInterface::FileInterface() && AppFileInterface::FileInterface() == _cachedFileInterface.lock())
        return _shareFolderDirectory;
    IFileInterface& files = ShareFolder::Files();
    _shareFolderDirectory = Files::Join(files.RootPath(), SharingVersionPrefix + SharingVersion);
    if (!files.DirectoryExists(_shareFolderDirectory)) files.CreateDirectory(_shareFolderDirectory);
    _cachedFileInterface = AppFileInterface::FileInterface();
    return _shareFolderDirectory;
}

void ZDSharing::SetupSharing() {
    loadedFirstTime = false;
    folder = OpenFolder();
}

std::shared_ptr<ShareFolder> ZDSharing::OpenFolder() {
    if (SaveFolderNameBehaviour::SaveFolderName.empty()) return nullptr;
    AutoInitialize();
    auto opened = std::make_shared<ShareFolder>(ShareFolderDirectory(), SaveFolderNameBehaviour::SaveFolderName);
    opened->CreateDirectories();
    return opened;
}

std::string ZDSharing::MyGameDirectory() const { return folder ? folder->myGameDirectory : ""; }
RuntimeAssetDatabase* ZDSharing::AssetDatabase() const { return folder ? &folder->assets : nullptr; }
bool ZDSharing::HasOwnList() const { return folder && ShareFolder::Files().FileExists(folder->myGameSharableList); }

// ---- saving

void ZDSharing::Save() {
    if (!IsSharingOn() || isSaving || (folder && !loadedFirstTime) || !hasPlayed.AllTrue()) return;
    AtExit done([this] { isSaving = false; });
    isSaving = true;
    if (!folder) return SaveScene();

    ShareFolder::Lock lock(*folder);
    ZDSaveManager& records = *ZDSaveManager::Instance();
    records.NoticeResets();
    if (records.versioning.lastReset != records.commonData.lastReset)
        return Log::Warning("Not saved: another game has reset all games since this scene was loaded");

    Stopwatch watch;
    folder->Transaction([&] {
        SaveScene();
        records.versioning.lastAppId = Device::Current().app;
        records.Save();
    });
    folder->restoredFiles.clear();
    Log::Info("Saved in " + std::to_string(watch.Milliseconds()) + " milliseconds.");
}

void ZDSharing::SaveScene() {
    Travellers::PullAllOutFromMenu();
    beforeSave = true;
    RaiseSaveEvent(onBeforeSave);
    beforeSave = false;
    AtExit goOn([this] { RaiseSaveEvent(onAfterSave); });  // after a failure too, or the instruments stay silent

    if (folder) {
        ZDShareItem::List shareItems = ZDShareItem::FindAllShareItems(Scenes::Active());
        CharacterFiles(*folder).SaveSharableObjects(shareItems);
        SharedLists lists(*folder);
        lists.UpdateOtherObjectsList(shareItems);
        lists.SaveListOfSharedItems(folder->myGameSharableList, ListOfSharedItems(shareItems));
        SceneFiles::SaveGameState(*folder);
        SceneFiles::SaveStatics(*folder);
        RestoreFolder(*folder).DeleteBlueprintsInRestoreFolder();
    }
}

void ZDSharing::SaveToRestoreFolder(ZDShareItem* shareItem) {
    if (!ZDShareItem::IsPresent(shareItem)) return;
    if (folder) RestoreFolder(*folder).SaveToRestoreFolder(*shareItem);
    ZDShareItem::ProperDestroy(shareItem->WithContents());  // a save in this very frame must not find it
}

// ---- loading

void ZDSharing::Load() {
    if (!IsSharingOn()) return SafeInvoke(onAfterLoad);
    AtExit done([this] { IsLoading = false; });
    const bool gameBegins = !loadedFirstTime;
    std::optional<ShareFolder::Lock> lock;
    try {
        if (folder) lock.emplace(*folder);
        if (!LoadScene()) return ReloadScene();
        lastLoadFailed = false;
    } catch (const FileError& error) {
        // The saves may be whole. The child plays on; a scene that never loaded is not saved over them.
        Log::Error(std::string("The saves cannot be loaded: ") + error.what());
    } catch (...) {
        Log::Exception(std::current_exception());
        if (!std::exchange(lastLoadFailed, true)) {  // when a reset did not help, another one will not
            Log::Try([&] { BeginAnew(false); });
            return ReloadScene();
        }
    }
    SceneFiles::StartRestored();
    SafeInvoke(onAfterLoad);
    if (!gameBegins) return;  // a mere pause moves nothing
    if (folder && loadedFirstTime) Log::Try([&] { folder->lostRooms.BringBack(); });
    Log::Try(Stocks::MakeUpForWhatIsAbroad);
    Log::Try([&] {
        const RoomComparison::Changes changes = folder ? folder->builtRooms.changes : RoomComparison::Changes();
        for (const Ref<SceneObject>& object : changes.falling)
            if (const auto thing = object ? object->Get<ZDDraggableObject>() : nullptr)
                LostThings::IsOutOfWorld(*thing) ? LostThings::BringBack(*thing) : thing->BeginDrop();
        LostThings::BringAllBack(changes.fuller);
    });
    Log::Try(Stocks::SendSurplusHome);
}

void ZDSharing::ReloadScene() {
    loadedFirstTime = false;
    Scenes::Load(Scenes::Active().Name());
}

bool ZDSharing::LoadScene() {
    if (!folder) {
        IsLoading = true;
        SafeInvoke(onBeforeLoad);
        return true;
    }
    folder->assets.LoadChanges();
    if (loadedFirstTime && folder->assets.HaveNumbersChanged()) return false;
    // The game may have been ended between a change of child and the note of who plays now.
    if (!loadedFirstTime) ChangeChild(SaveSlotController::Playing());
    ZDSaveManager& records = *ZDSaveManager::Instance();
    UpdateInformations& versioning = records.versioning;
    LoadPhase("Load : ZDSaveManager.Instance.Load : ", [&] {
        records.Load();
        Travellers::PullAllOutFromMenu();
    });

    bool otherAppSaved = !versioning.lastAppId.empty() && versioning.lastAppId != Device::Current().app;
    bool wasReset = versioning.lastReset != records.commonData.lastReset;
    if (wasReset) {
        versioning.lastReset = records.commonData.lastReset;
        records.Save();
    }
    if (loadedFirstTime && (otherAppSaved || wasReset)) return false;

    IsLoading = true;
    SafeInvoke(onBeforeLoad);

    if (!loadedFirstTime && versioning.IsUpdateInstall()) {
        // A game that has saved and knows of no build has only lost its record.
        if (!versioning.recievedGameUpdates.empty() || !HasOwnList()) {
            constexpr const char* pattern = "MM/dd/yyyy HH:mm:ss";
            Log::Info("Last version :" + versioning.LatestGameBuild().Text(pattern));
            Log::Info("Current version :" + RuntimeGameInformations::Instance()->BuildDate().Text(pattern));
            BeginAnew(false);
        }
        versioning.AddCurrentGameVersion();
        records.Save();
    }
    LoadSavedState();
    loadedFirstTime = true;
    return true;
}

void ZDSharing::LoadSavedState() {
    Stopwatch watch;
    if (loadedFirstTime) {
        LoadPhase("Load : gameState : ", [&] { SceneFiles::LoadForcedRooms(*folder); });
    } else {
        LoadPhase("Load : LoadContainer : ", [&] { LoadContainer(*folder); });
        LoadPhase("Load : BuiltRooms : ", [&] { Log::Try([&] { folder->builtRooms.Keep(); }); });
        folder->numbers.Load();
        LoadPhase("Load : LoadStatics : ", [&] { SceneFiles::LoadStatics(*folder); });
        LoadPhase("Load : gameState : ", [&] { SceneFiles::LoadGameState(*folder); });
    }
    LoadPhase("Load : Loading : ", [&] {
        ZDShareItem::List shareItems = ZDShareItem::FindAllShareItems(Scenes::Active());
        RestoreFolder(*folder).LoadBlueprintsFromRestore(shareItems, onLoadedFromRestore);
        SharedLists(*folder).CheckIfSharableBelongsToScene(shareItems);
        CharacterFiles(*folder).LoadSharableObjects(shareItems);
    });
    LoadPhase("Load : Assign SceneObjects : ", [] { SceneFiles::StartRestored(); });
    Travellers::ForgetVisibility();
    LoadPhase("Load :  Garbage Collect : ", [&] {
        engine::AssetMemory::UnloadUnused();
        folder->assets.CleanCacheData();
    });
    Log::Info("Load:" + std::to_string(watch.Milliseconds() / 1000));
}

// ---- beginning anew

void ZDSharing::DeleteAllSavesOfGames() { BeginAnew(true); }

void ZDSharing::BeginAnew(bool mayMakeRoom) {
    if (!folder) return;
    ShareFolder::Lock lock(*folder);
    try {
        ChangeWorld(*folder, mayMakeRoom, [&] {
            const std::vector<std::string> removed = folder->World();
            folder->PutAside(removed);
            for (const std::string& file : removed) ShareFolder::Files().DeleteFile(file);
        });
    } catch (const FileError& error) {  // all are still there
        throw FileError(std::string("Error while deleting all datas") + error.what());
    }
    if (!ChildrensRooms().AreAny())
        folder->assets.DeleteExistingDataAndReset();  // after the files that go by its numbers
}

void ZDSharing::ChangeChild(const std::string& slotId) {
    const std::shared_ptr<ShareFolder> where = folder ? folder : OpenFolder();
    if (!where || slotId.empty()) return;
    ShareFolder::Lock lock(*where);
    ChildrensRooms rooms;
    const std::string marked = rooms.WhoseAreShared(), before = marked.empty() ? SaveSlotController::Playing() : marked;
    if (before.empty() || before == slotId) return;
    ChangeWorld(*where, true, [&] { rooms.Exchange(*where, before, slotId); });
    ZDSaveManager::Instance()->Load();
    where->assets.LoadChanges();  // the rooms brought their notes along
}

void ZDSharing::DeleteRoomsOf(const std::string& slotId) {
    const std::shared_ptr<ShareFolder> where =
        folder ? folder : std::make_shared<ShareFolder>(ShareFolderDirectory(), "");  // no game has opened it yet
    ChildrensRooms().Delete(*where, slotId);
}

std::string ZDSharing::WhoseRooms() {
    std::string child;
    Log::Try([&] {  // the game begins even where the folder cannot be opened
        child = ChildrensRooms().WhoseAreShared();
    });
    return child;
}

void ZDSharing::ChangeWorld(ShareFolder& where, bool mayMakeRoom, const std::function<void()>& change) {
    const auto changeAll = [&] {
        ZDSaveManager& records = *ZDSaveManager::Instance();
        records.NoticeResets();
        records.versioning.lastReset = ++records.commonData.lastReset;
        records.Save();
        change();
    };
    try {
        where.Transaction(changeAll);
    } catch (const FileError&) {
        if (!mayMakeRoom) throw;
        // On a full disk, say. The shared pictures are by far the largest file, and this game can make its own again,
        // unless what failed had begun to delete their notes.
        FileInterfaceSandbox::FinishInterrupted(ShareFolder::Files());
        if (!loadedFirstTime) LoadContainer(where);
        where.assets.MakeRoom();
        where.Transaction(changeAll);
    }
    loadedFirstTime = false;  // after a failure the scene goes on, and is saved as before
    where.restoredFiles.clear();
}
