#pragma once
#include <cstdint>
#include <string>

namespace Brenvik {

struct Save;

/// Under which names an item's file keeps its fields.
enum class MapItemKeys {
    KEY_MAP_UPDATED_AT,
    KEY_MAP_GAME_ID,
    KEY_MAP_BUNDLE_ID,
    KEY_MAP_IOS_APP_ID,
    KEY_MAP_IOS_URL_SCHEME,
    KEY_MAP_SHOW,
    KEY_MAP_SHOW_ANDROID,
    KEY_MAP_SHOW_AMAZON_PAID,
    KEY_MAP_IMAGE_URL,
    KEY_MAP_POSITION,
    KEY_MAP_WAYPOINT,
};

struct MapItem {
    std::string updatedAt;
    int32_t gameID = 0;
    std::string bundleID;
    std::string iosAppID;
    std::string iosUrlScheme;
    bool show = false;
    bool showAndroid = false;
    bool showAmazonPaid = false;
    std::string imageUrl;
    std::string position;
    int32_t waypoint = 0;

    bool operator==(const MapItem&) const = default;
};

/// One game on the map of the maker's apps, kept in a file of its own in this game's folder.
class MapGameItem {
public:
    MapItem mapItemData;

    explicit MapGameItem(const Save* save = nullptr);
    void SetData(const MapGameItem& other, const std::string& /*uniqueID*/) { mapItemData = other.mapItemData; }
    void SaveData(const std::string& uniqueID) const;
    void LoadData(const std::string& uniqueID);
    static bool ExistSaveData(const std::string& uniqueID);
};

}
