#include "game/saving/records/MapGameItem.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "game/kit/Choices.h"
#include "game/saving/records/Utils.h"

namespace Brenvik {

static std::string MapItemPath(const std::string& uniqueID) {
    std::string name = "map_" + uniqueID + ".xml";
    if (!Files::IsPlainName(name)) throw FileError("Not a name for a file: " + name);
    return Files::Join(Files::Persistent(), name);
}

template <class Item, class Use> static void EachField(Item& item, Use use) {
    using enum MapItemKeys;
    use(Kit::NameOfChoice(KEY_MAP_UPDATED_AT), item.updatedAt);
    use(Kit::NameOfChoice(KEY_MAP_GAME_ID), item.gameID);
    use(Kit::NameOfChoice(KEY_MAP_BUNDLE_ID), item.bundleID);
    use(Kit::NameOfChoice(KEY_MAP_IOS_APP_ID), item.iosAppID);
    use(Kit::NameOfChoice(KEY_MAP_IOS_URL_SCHEME), item.iosUrlScheme);
    use(Kit::NameOfChoice(KEY_MAP_SHOW), item.show);
    use(Kit::NameOfChoice(KEY_MAP_SHOW_ANDROID), item.showAndroid);
    use(Kit::NameOfChoice(KEY_MAP_SHOW_AMAZON_PAID), item.showAmazonPaid);
    use(Kit::NameOfChoice(KEY_MAP_IMAGE_URL), item.imageUrl);
    use(Kit::NameOfChoice(KEY_MAP_POSITION), item.position);
    use(Kit::NameOfChoice(KEY_MAP_WAYPOINT), item.waypoint);
}

static void Read(const Save& save, const std::string& key, std::string& field) {
    field = Utils::GetString(save, key, "");
}
static void Read(const Save& save, const std::string& key, int32_t& field) { field = Utils::GetInt(save, key, 0); }
static void Read(const Save& save, const std::string& key, bool& field) { field = Utils::GetBool(save, key, false); }

MapGameItem::MapGameItem(const Save* save) {
    if (save) EachField(mapItemData, [&](std::string_view key, auto& field) { Read(*save, std::string(key), field); });
}

void MapGameItem::SaveData(const std::string& uniqueID) const {
    Save save;
    EachField(mapItemData, [&](std::string_view key, auto& field) { Utils::Set(save, std::string(key), field); });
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

void Describe(TypeBuilder<MapItemKeys>& type) {
    using enum MapItemKeys;
    type.Name("Game", "Brenvik.MapItemKeys");
    type.Choice("KEY_MAP_UPDATED_AT", KEY_MAP_UPDATED_AT);
    type.Choice("KEY_MAP_GAME_ID", KEY_MAP_GAME_ID);
    type.Choice("KEY_MAP_BUNDLE_ID", KEY_MAP_BUNDLE_ID);
    type.Choice("KEY_MAP_IOS_APP_ID", KEY_MAP_IOS_APP_ID);
    type.Choice("KEY_MAP_IOS_URL_SCHEME", KEY_MAP_IOS_URL_SCHEME);
    type.Choice("KEY_MAP_SHOW", KEY_MAP_SHOW);
    type.Choice("KEY_MAP_SHOW_ANDROID", KEY_MAP_SHOW_ANDROID);
    type.Choice("KEY_MAP_SHOW_AMAZON_PAID", KEY_MAP_SHOW_AMAZON_PAID);
    type.Choice("KEY_MAP_IMAGE_URL", KEY_MAP_IMAGE_URL);
    type.Choice("KEY_MAP_POSITION", KEY_MAP_POSITION);
    type.Choice("KEY_MAP_WAYPOINT", KEY_MAP_WAYPOINT);
}

}
template struct Registered<Brenvik::MapItemKeys>;
