#pragma once
#include "game/saving/travel/ListOfSharedItems.h"

class ShareFolder;

/// Each game lists the share items that it held when it last saved, and strikes them from all other games' lists.
/// From that a game learns which of the objects in its rooms' files have moved away. All under the lock.
class SharedLists {
public:
    explicit SharedLists(ShareFolder& folder) : folder(folder) {}

    void SaveListOfSharedItems(const std::string& path, const ListOfSharedItems& list);
    /// False when there is no such file. A damaged one is replaced by an empty list.
    bool TryLoadListOfSharedItems(const std::string& path, ListOfSharedItems& list);
    ListOfSharedItems LoadListOfSharedItems(const std::string& path);
    ListOfSharedItems LoadListOfOthers();  // of all other games together

    std::vector<std::string> GetOtherGamesPath(bool includeOwn) const;
    void DeleteItemFromLists(const ListOfSharedItems::Filter& shouldDelete, bool includeOwn);
    void AddObjectsToSharableList(const std::string& gameFolder, const ListOfSharedItems& items);  // if it has one

    /// Takes out of the scene what another game has saved since this one did.
    void CheckIfSharableBelongsToScene(const ZDShareItem::List& shareItems);
    /// Keeps the second list, of the other games' things that are kept here.
    void UpdateOtherObjectsList(const ZDShareItem::List& shareItems);

private:
    ShareFolder& folder;
};
