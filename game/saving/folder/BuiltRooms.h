#pragma once
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include "engine/device/Bytes.h"
#include "game/saving/folder/RoomComparison.h"
#include "game/saving/folder/RoomTwins.h"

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
    /// Who is who, if the child's rooms go by others: from now on its things have today's numbers, wherever they are.
    void FindTwins();
    bool AreCompared() const { return compared != nullptr; }
    bool AreUnchanged() const { return Marked() == today; }  // since the last save
    /// Brings loaded rooms that still sleep up to today's content. Those that go by none take today's, and stay as they
    /// are.
    void Renew(Rooms& saved);
    void NoteSaved();  // part of a save

    RoomComparison::Changes changes;  // of this start

private:
    ShareFolder& folder;
    std::string today;        // the fingerprint of what is built here
    Bytes unkept;             // what is built here, while the disk has no room for it
    bool areOfToday = false;  // the rooms, as the next save has to say
    struct Compared {
        Rooms built, today;
        std::optional<RoomTwins> twins;

        ~Compared();
    };
    std::unique_ptr<Compared> compared;

    std::string File(const std::string& fingerprint) const;
    std::string Mark(const std::string& fingerprint) const;
    std::string Marked() const;  // empty when there is no mark; not today's, where rooms of then were brought back
    std::unordered_map<std::string, std::string> Absent() const;  // what is away: the files, by today's names
    std::vector<std::string> Homecomers() const;
    void KeepAbsent(const Compared& rooms);
    bool Read(const std::string& path, Rooms& rooms);  // adds to them
    Bytes ToBytes(const std::vector<SceneObject*>& trees);
    void DeleteUnused();
};
