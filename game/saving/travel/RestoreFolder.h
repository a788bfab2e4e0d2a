#pragma once
#include "game/core/sharing/ZDShareItem.h"

class ShareFolder;

/// How things go home. What is thrown away in another game than its own is written into the folder "Restore" of its
/// own game, which makes it again at its next load and deletes the file at its next save. All under the lock.
class RestoreFolder {
public:
    explicit RestoreFolder(ShareFolder& folder) : folder(folder) {}

    void SaveToRestoreFolder(ZDShareItem& item);  // all files change, or none

    std::vector<std::string> GetBlueprintsToRestore() const;
    /// Each takes the place of its copy in the scene, joins the list and is announced.
    void LoadBlueprintsFromRestore(ZDShareItem::List& shareItems, const Event<ZDShareItem*>& onLoaded);
    /// Only those that this scene has loaded: others may have arrived since.
    void DeleteBlueprintsInRestoreFolder();

private:
    ShareFolder& folder;
};
