#include "game/saving/records/MapGameItem.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "game/saving/records/Utils.h"

namespace Brenvik {

static std::string MapItemPath(const std::string& uniqueID) {
    std::string name = "map_" + uniqueID + ".xml";
    if (!Files::IsPlainName(name)) throw FileError("Not a name for a file: " + name);
    return Files::Join(Files::Persistent(), name);
}

MapGameItem::MapGameItem(const Save* save) {
    if (!save) return;
    mapItemData.updatedAt = Utils::GetString(*save, "KEY_MAP_UPDATED_AT", "");
    mapItemData.gameID = Utils::GetInt(*save, "KEY_MAP_GAME_ID", 0);
    mapItemData.bundleID = Utils::GetString(*save, "KEY_MAP_BUNDLE_ID", "");
    mapItemData.iosAppID = Utils::GetString(*save, "KEY_MAP_IOS_APP_ID", "");
    mapItemData.iosUrlScheme = Utils::GetString(*save, "KEY_MAP_IOS_URL_SCHEME", "");
    mapItemData.show = Utils::GetBool(*save, "KEY_MAP_SHOW", false);
    mapItemData.showAndroid = Utils::GetBool(*save, "KEY_MAP_SHOW_ANDROID", false);
    mapItemData.showAmazonPaid = Utils::GetBool(*save, "KEY_MAP_SHOW_AMAZON_PAID", false);
    mapItemData.imageUrl = Utils::GetString(*save, "KEY_MAP_IMAGE_URL", "");
    mapItemData.position = Utils::GetString(*save, "KEY_MAP_POSITION", "");
    mapItemData.waypoint = Utils::GetInt(*save, "KEY_MAP_WAYPOINT", 0);
}

void MapGameItem::SaveData(const std::string& uniqueID) const {
    Save save;
    Utils::Set(save, "KEY_MAP_UPDATED_AT", mapItemData.updatedAt);
    Utils::Set(save, "KEY_MAP_GAME_ID", mapItemData.gameID);
    Utils::Set(save, "KEY_MAP_BUNDLE_ID", mapItemData.bundleID);
    Utils::Set(save, "KEY_MAP_IOS_APP_ID", mapItemData.iosAppID);
    Utils::Set(save, "KEY_MAP_IOS_URL_SCHEME", mapItemData.iosUrlScheme);
    Utils::Set(save, "KEY_MAP_SHOW", mapItemData.show);
    Utils::Set(save, "KEY_MAP_SHOW_ANDROID", mapItemData.showAndroid);
    Utils::Set(save, "KEY_MAP_SHOW_AMAZON_PAID", mapItemData.showAmazonPaid);
    Utils::Set(save, "KEY_MAP_IMAGE_URL", mapItemData.imageUrl);
    Utils::Set(save, "KEY_MAP_POSITION", mapItemData.position);
    Utils::Set(save, "KEY_MAP_WAYPOINT", mapItemData.waypoint);
    Files::Replace(MapItemPath(uniqueID), Utils::Serialize(save));
    Log::Info("SAVE: map_" + uniqueID + " : " + mapItemData.updatedAt);
}

void MapGameItem::LoadData(const std::string& uniqueID) {
    std::optional<Save> save = Utils::Deserialize<Save>(Files::ReadText(MapItemPath(uniqueID)));
    if (!save) throw FileError("Empty: " + MapItemPath(uniqueID));
    *this = MapGameItem(&*save);
    Log::Info("LOAD: map_" + uniqueID + " : " + mapItemData.updatedAt);
}

bool MapGameItem::ExistSaveData(const std::string& uniqueID) { return Files::FileExists(MapItemPath(uniqueID)); }

}
