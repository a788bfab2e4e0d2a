#include "game/saving/travel/SharedLists.h"
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/saving/travel/Travellers.h"
#include "game/serialization/SharingSerializationHelper.h"
#include "game/serialization/field/USerializer.h"

// In spite of their names, the files are no JSON: each holds one record of the field serializer.

void SharedLists::SaveListOfSharedItems(const std::string& path, const ListOfSharedItems& list) {
    folder.Write(path,
                 [&](SerializerOutput& output) { ShareFolder::Serializers().Serializer().Serialize(output, list); });
}

bool SharedLists::TryLoadListOfSharedItems(const std::string& path, ListOfSharedItems& list) {
    list = {};
    if (!ShareFolder::Files().FileExists(path)) return false;
    auto read = [&](SerializerInput& input) { ShareFolder::Serializers().Serializer().TryDeserialize(input, list); };
    if (!folder.Read(path, read)) Log::Try([&] { SaveListOfSharedItems(path, list = {}); });
    list.Renew(folder.numbers);
    return true;
}

ListOfSharedItems SharedLists::LoadListOfSharedItems(const std::string& path) {
    ListOfSharedItems list;
    TryLoadListOfSharedItems(path, list);
    return list;
}

std::vector<std::string> SharedLists::GetOtherGamesPath(bool includeOwn) const {
    auto games = ShareFolder::Files().GetDirectories(folder.directory, "", SearchOption::TopDirectoryOnly);
    if (!includeOwn) std::erase(games, folder.myGameDirectory);
    return games;
}

void SharedLists::DeleteItemFromLists(const ListOfSharedItems::Filter& shouldDelete, bool includeOwn) {
    for (const std::string& game : GetOtherGamesPath(includeOwn)) {
        std::string path = Files::Join(game, ShareFolder::ListName);
        ListOfSharedItems list = LoadListOfSharedItems(path);
        if (list.RemoveIf(shouldDelete)) SaveListOfSharedItems(path, list);
    }
}

void SharedLists::AddObjectsToSharableList(const std::string& gameFolder, const ListOfSharedItems& items) {
    std::string path = Files::Join(gameFolder, ShareFolder::ListName);
    ListOfSharedItems list;
    if (!TryLoadListOfSharedItems(path, list)) return;
    list.Add(items);
    SaveListOfSharedItems(path, list);
}

ListOfSharedItems SharedLists::LoadListOfOthers() {
    ListOfSharedItems others;
    for (const std::string& game : GetOtherGamesPath(false))
        others.Add(LoadListOfSharedItems(Files::Join(game, ShareFolder::ListName)));
    return others;
}

void SharedLists::CheckIfSharableBelongsToScene(const ZDShareItem::List& shareItems) {
    ListOfSharedItems own = LoadListOfSharedItems(folder.myGameSharableList), others = LoadListOfOthers();
    ZDShareItem::List moved;
    for (const Ref<ZDShareItem>& item : shareItems)
        if (ZDShareItem::IsPresent(item) && !own.ContainsBlueprint(item->shareInformations) &&
            others.ContainsBlueprint(item->shareInformations))
            moved.push_back(item);
    ZDShareItem::ProperDestroy(moved);
}

void SharedLists::UpdateOtherObjectsList(const ZDShareItem::List& shareItems) {
    ListOfSharedItems imported = LoadListOfSharedItems(folder.othersGameSharableList), current(shareItems);
    imported.RemoveIf([&](const ShareInformation& identity) { return !current.ContainsBlueprint(identity); });
    for (const Ref<ZDShareItem>& item : shareItems) {
        if (!ZDShareItem::IsPresent(item) || item->IsFromThisGame() || Travellers::IsCharacter(*item)) continue;
        if (!Travellers::IsLooseClothing(*item) && !imported.ContainsBlueprint(item->shareInformations))
            imported.Add(item->shareInformations);
    }
    SaveListOfSharedItems(folder.othersGameSharableList, imported);
}
