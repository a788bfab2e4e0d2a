#pragma once
#include <string>
#include "game/saving/folder/RoomComparison.h"

class ShareFolder;

/// The rooms of a place as they were built before any save was read, once for all children. They tell a later version
/// what a child has changed. They are kept for as long as somebody's rooms were last compared with them.
///
///     v4-built/GAME.FINGERPRINT      all rooms of a place, as the content with that fingerprint builds them
///     v4/GAME/FINGERPRINT.built      an empty file: which of them this child's rooms go by
class BuiltRooms {
public:
    explicit BuiltRooms(ShareFolder& folder);

    void Keep();  // as they stand now, unless that is known already
    /// Brings loaded rooms that still sleep up to today's content. Those that go by none take today's, and stay as they
    /// are.
    void Renew(const RoomComparison::Rooms& saved);
    void NoteSaved();  // part of a save: this child's rooms now go by today's

private:
    ShareFolder& folder;
    const std::string all, today;

    std::string File(const std::string& fingerprint) const;
    std::string Marked() const;
    RoomComparison::Rooms Read(const std::string& fingerprint);
    void DeleteUnused();
};
