#include "game/saving/travel/RestoreFolder.h"
#include "engine/core/Log.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/scene/Transform.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/saving/folder/SceneFiles.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/saving/travel/CharacterFiles.h"
#include "game/saving/travel/SharedLists.h"
#include "game/saving/travel/Travellers.h"
#include "game/serialization/graph/DeserializationTree.h"

namespace {
constexpr const char* BlueprintEnding = ".blueprint";

// The name leaves out the number that counts in all games, so different objects can have the same one.
std::string FreeRestoreFile(const std::string& restorePath, const ShareInformation& identity) {
    std::string stem = Files::Join(restorePath, identity.ToString()), file = stem + BlueprintEnding;
    for (int number = 2; ShareFolder::Files().FileExists(file); ++number)
        file = stem + "_" + std::to_string(number) + BlueprintEnding;
    return file;
}
}

void RestoreFolder::SaveToRestoreFolder(ZDShareItem& item) {
    const std::string origin = item.shareInformations.originGame;  // another app may have written it
    if (!Files::IsPlainName(origin)) throw FileError("No game can have the folder \"" + origin + "\"");
    std::string home = Files::Join(folder.directory, origin), restorePath = Files::Join(home, ShareFolder::RestoreName);
    if (!ShareFolder::Files().DirectoryExists(restorePath))
        throw FileError("Cannot send " + item.Owner().name + " home: there is no folder " + restorePath);

    item.PutBackWhatStays();
    ListOfSharedItems leaving(item.WithContents());
    auto isLeaving = [&](const ShareInformation& identity) { return leaving.ContainsBlueprint(identity); };
    folder.Transaction([&] {
        folder.Write(FreeRestoreFile(restorePath, item.shareInformations),
                     [&](SerializerOutput& output) { folder.WriteObject(output, item.Owner()); });
        SharedLists lists(folder);
        lists.DeleteItemFromLists(isLeaving, false);
        lists.AddObjectsToSharableList(home, leaving);
        // The game that a visitor came from would take it back out of its own file.
        CharacterFiles(folder).DeleteItemsFromSharable(isLeaving, {folder.game, origin});
    });
}

std::vector<std::string> RestoreFolder::GetBlueprintsToRestore() const {
    if (!ShareFolder::Files().DirectoryExists(folder.restorePath)) return {};
    return ShareFolder::Files().GetFiles(folder.restorePath, BlueprintEnding, SearchOption::TopDirectoryOnly);
}

void RestoreFolder::LoadBlueprintsFromRestore(ZDShareItem::List& shareItems, const Event<ZDShareItem*>& onLoaded) {
    std::vector<Ref<SceneObject>> roots;
    for (const std::string& file : GetBlueprintsToRestore()) {
        Ref<SceneObject> root;
        if (folder.restoredFiles.contains(file) ||
            !folder.Read(file, [&](SerializerInput& input) { root = folder.ReadObject(input); }))
            continue;
        folder.restoredFiles.insert(file);

        ZDShareItem::List restored = root->AllBelow<ZDShareItem>(Inactive::Include), copies;
        for (const Ref<ZDShareItem>& item : restored) item->shareInformations.currentGame = folder.game;
        for (const Ref<ZDShareItem>& item : shareItems)
            if (item && CharacterFiles::ContainsObject(restored, item->shareInformations)) copies.push_back(item);
        ZDShareItem::ProperDestroy(copies);
        shareItems.insert(shareItems.end(), restored.begin(), restored.end());

        root->Place().SetScale({1, 1, 1});
        DeserializationTree::Activate({root}, nullptr, Keep::Local);
        roots.push_back(root);
    }
    if (roots.empty()) return;
    SceneFiles::StartRestored(true);
    // Food may have its place on a plate that comes home with it.
    for (const Ref<SceneObject>& root : roots) {
        if (!root) continue;
        Ref<ZDShareItem> first = root->Below<ZDShareItem>(Inactive::Include);
        Ref<ZDDraggableObject> draggable = root->Get<ZDDraggableObject>();
        bool isShelved = first && Travellers::ShelveHomecomer(*first);
        if (draggable && !isShelved) Log::Try([&] { draggable->ResetToInitialPosition(true); }, draggable);
        if (first) Log::Try([&] { onLoaded.SafeInvoke(first); });
    }
}

void RestoreFolder::DeleteBlueprintsInRestoreFolder() {
    for (const std::string& file : folder.restoredFiles) {
        try {
            ShareFolder::Files().DeleteFile(file);
        } catch (const FileError& error) {
            Log::Error(error.what());
        }
    }
}
