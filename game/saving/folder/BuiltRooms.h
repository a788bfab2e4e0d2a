#pragma once
#include <string>
#include "engine/device/Bytes.h"
#include "game/saving/folder/RoomComparison.h"

class ListOfSharedItems;
class ShareFolder;

/// The rooms of a place as they were built before any save was read, once for all children. By them a later version
/// tells what a child has changed. They are kept for as long as somebody's rooms go by them.
///
///     v4-built/GAME.FINGERPRINT    all rooms of a place, as the content with that fingerprint builds them
///     v4/GAME/FINGERPRINT.built    by which of them this child's rooms go. It holds what was away when they were last
///                                  renewed, as it had been built: that is renewed when it has come home.
class BuiltRooms {
public:
    explicit BuiltRooms(ShareFolder& folder) : folder(folder) {}

    void Keep();  // as they stand now, unless that is known already
    /// Brings loaded rooms that still sleep up to today's content. Those that go by none take today's, and stay as they
    /// are. `held` are the share items that are not elsewhere.
    void Renew(const RoomComparison::Rooms& saved, ListOfSharedItems& held);
    const RoomComparison::Rooms& Fuller() const { return fuller; }  // in which something may stand before a thing now
    void NoteSaved();                                               // part of a save

private:
    struct Loose;

    ShareFolder& folder;
    std::string today, marked;  // fingerprints: of what is built here, and what the next save says
    Bytes away;                 // what the next mark holds
    bool hasToNote = false;
    RoomComparison::Rooms fuller;

    std::string File(const std::string& fingerprint) const;
    std::string Mark(const std::string& fingerprint) const;
    std::string Marked() const;  // empty when there is no mark
    Loose Read(const std::string& path);
    Bytes ToBytes(const std::vector<SceneObject*>& trees);
    void DeleteUnused();
};
