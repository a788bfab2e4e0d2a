#pragma once
#include <string>
#include "engine/device/Bytes.h"
#include "game/saving/folder/RoomComparison.h"
#include "game/saving/travel/ListOfSharedItems.h"

class ShareFolder;

/// The rooms of a place as they were built before any save was read, once for all children. By them a later version
/// tells what a child has changed. They are kept for as long as somebody's rooms go by them.
///
///     v4-built/GAME.FINGERPRINT      all rooms of a place, as the content with that fingerprint builds them
///     v4/GAME/FINGERPRINT.built      an empty file: by which of them this child's rooms go
///     v4/GAME/Restore/ITEM.built     what was in another place when they were last renewed, as it had been built: that
///                                    is renewed when it has come home
class BuiltRooms {
public:
    using Rooms = RoomComparison::Rooms;

    explicit BuiltRooms(ShareFolder& folder) : folder(folder) {}

    void Keep();  // as they stand now, unless that is known already
    /// Brings loaded rooms that still sleep up to today's content. Those that go by none take today's, and stay as they
    /// are. `held` are the share items that are not elsewhere.
    void Renew(const Rooms& saved, const ListOfSharedItems& held);
    const Rooms& Fuller() const { return fuller; }  // in which something may stand before a thing now
    void NoteSaved();                               // part of a save

private:
    ShareFolder& folder;
    std::string today;        // the fingerprint of what is built here
    bool areOfToday = false;  // the rooms, as the next save has to say
    Rooms fuller;

    std::string File(const std::string& fingerprint) const;
    std::string Mark(const std::string& fingerprint) const;
    std::string Marked() const;  // empty when there is no mark
    std::string FileOfAbsent(const ShareInformation& item) const;
    std::vector<std::string> Homecomers(const ListOfSharedItems& held) const;
    void KeepAbsent(const Rooms& built, const Rooms& now);
    bool Read(const std::string& path, Rooms& rooms);  // adds to them
    Bytes ToBytes(const std::vector<SceneObject*>& trees);
    void DeleteUnused();
};
