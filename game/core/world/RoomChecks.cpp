// The content check of a location: its rooms, the ways between them, and what every game scene needs.
#include <algorithm>
#include <map>
#include <tuple>
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/content/ContentCheck.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Stages.h"
#include "game/core/world/ZDGameManager.h"
#include "game/core/world/ZDGeneralGameManager.h"
#include "game/core/world/ZDRoom.h"
#include "game/core/world/ZDRoomNavigator.h"

namespace {
void CheckRoomName(const std::string& name, const char* field, ContentCheck& check) {
    if (name.empty() || !check.IsScene() || check.All<ZDGameManager>().empty()) return;
    if (std::ranges::any_of(check.All<ZDRoom>(), [&](ZDRoom* room) { return room->RoomTag.RoomName == name; })) return;
    const JsonValue &record = check.Written(check.Current(), field), *text = record.Find("RoomName");
    check.Report(text ? *text : record, check.FileName() + " has no room \"" + name + "\"");
}

void CheckNavigator(ZDRoomNavigator& arrow, ContentCheck& check) {
    CheckRoomName(arrow.goToRoom.RoomName, "goToRoom", check);
}

AudioClip* TuneOf(const ZDRoom& room) {
    const auto& tunes = room.backgroundAudioInterpolation.soundData;
    return tunes.empty() ? nullptr : tunes.front().clip.Get();
}

void CheckRoom(ZDRoom& room, ContentCheck& check) {
    CheckRoomName(room.PreviousRoom.RoomName, "PreviousRoom", check);
    const RoomInformations& own = room.RoomTag;
    for (ZDRoom* earlier : check.All<ZDRoom>()) {
        if (earlier == &room) break;
        const RoomInformations& other = earlier->RoomTag;
        if (own.RoomName == other.RoomName) check.Report(room.Owner(), "", "two rooms are named " + own.RoomName);
        else if (own.leftLimit < other.rightLimit && other.leftLimit < own.rightLimit)
            check.Report(room.Owner(), "", own.RoomName + " overlaps " + other.RoomName);
        else if (TuneOf(room) && TuneOf(room) == TuneOf(*earlier))
            check.Report(room.Owner(), "", own.RoomName + " plays the same tune as " + other.RoomName);
    }
}

void CheckRoomsTable(const ZDGeneralGameManager& table, ContentCheck& check) {
    CheckRoomName(table.startRoom.RoomName, "managers", check);
    for (const RoomInformations& room : table.rooms) CheckRoomName(room.RoomName, "managers", check);
    if (!table.rooms.empty()) return;

    // Such a table keeps the rooms of the first scene that uses it.
    using Extents = std::vector<std::tuple<std::string, float, float>>;
    static std::map<std::string, Extents> roomsOfTable;
    Extents here;
    for (ZDRoom* room : check.All<ZDRoom>())
        here.emplace_back(room->RoomTag.RoomName, room->RoomTag.leftLimit, room->RoomTag.rightLimit);
    if (roomsOfTable.try_emplace(table.name, here).first->second != here)
        check.Report(check.Current(), "managers", table.name + " is the table of a scene with other rooms too");
}

void CheckGameScene(ZDGameManager& game, ContentCheck& check) {
    if (!check.IsScene()) return;
    bool isShipped = Stages::Folder().empty();
    if (isShipped && check.All<AudioListener>().empty())
        check.Report(game, "", check.FileName() + " has no AudioListener");
    for (const Ref<IManager>& manager : game.managers)
        if (auto* table = dynamic_cast<ZDGeneralGameManager*>(manager.Get())) CheckRoomsTable(*table, check);
}

const bool areRoomsChecked = ContentCheck::Add<ZDRoomNavigator>(CheckNavigator) &&
                             ContentCheck::Add<ZDRoom>(CheckRoom) && ContentCheck::Add<ZDGameManager>(CheckGameScene);
}
