#include "game/menus/travel/VelmiraMapData.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonError.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/world/ZDGameManager.h"
#include "game/saving/folder/ShareFolder.h"
#include "game/serialization/files/FileInterfaceExtensions.h"

namespace {
// Empty with sharing off.
std::string HandOverPath() {
    auto game = ZDGameManager::Instance();
    ZDSharing& sharing = ZDSharing::Instance();
    if (!game || !game->enableSharing || sharing.MyGameDirectory().empty()) return "";
    return Files::Join(sharing.ShareFolderDirectory(), VelmiraMapData::FileName);
}

VelmiraMapData unsaved;  // with sharing off: a trip within this game ends at its goal all the same
}

VelmiraMapData VelmiraMapData::Read() {
    try {
        std::string path = HandOverPath();
        if (path.empty()) return unsaved;
        if (std::optional<Bytes> bytes = FileInterfaceExtensions::TryReadAllBytes(ShareFolder::Files(), path))
            return Json::Read<VelmiraMapData>(ToText(*bytes));
    } catch (const JsonError& error) {
        Log::Warning(std::string(FileName) + " is damaged and begins anew: " + error.what());
    } catch (const FileError& error) {
        Log::Error(std::string(FileName) + " cannot be read: " + error.what());
        return {};
    }
    VelmiraMapData defaults;
    defaults.Write();
    return defaults;
}

bool VelmiraMapData::Write() const {
    try {
        std::string path = HandOverPath(), text = Json::Write(*this);
        if (path.empty()) unsaved = *this;
        else ShareFolder::Files().ReplaceFile(path, std::as_bytes(std::span(text)));
        return true;
    } catch (const FileError& error) {
        Log::Error(std::string(FileName) + " cannot be written: " + error.what());
        return false;
    }
}

void VelmiraMapData::VelmiraMapDataEntry::Describe(TypeBuilder<VelmiraMapDataEntry>& type) {
    type.Name("Game", "VelmiraMap+VelmiraMapData+VelmiraMapDataEntry");
    type.Field("id", &VelmiraMapDataEntry::id);
    type.Field("offset", &VelmiraMapDataEntry::offset);
}
template struct Registered<VelmiraMapData::VelmiraMapDataEntry>;

void VelmiraMapData::Describe(TypeBuilder<VelmiraMapData>& type) {
    type.Name("Game", "VelmiraMap+VelmiraMapData");
    type.Field("characters", &VelmiraMapData::characters);
    type.Field("pressed", &VelmiraMapData::pressed);
    type.Field("targetScene", &VelmiraMapData::targetScene);
}
template struct Registered<VelmiraMapData>;
