#pragma once
#include <string>
#include <vector>

class ShareFolder;

/// The rooms of the children who are not playing, each child's in a folder of its own beside the share folder. They are
/// laid out as there. Only the shared pictures stay common to all, and the notes that tell their numbers are copied.
///
///     v4-children/SLOT/GAME/ROOM.roominfo ...
///     v4-children/SLOT.APP     an empty file: that app's child, whose rooms lie in the share folder
///
/// The app's settings know that child too. Either of the two may get lost.
class ChildrensRooms {
public:
    ChildrensRooms();  // also before any game has opened the share folder

    bool AreAny() const;
    bool AreAnyOf(const std::string& child) const;
    std::string WhoseAreShared() const;        // empty before the first save
    void NoteWhose(const std::string& child);  // part of a save; the first one counts
    /// Part of a transaction. A child without rooms of its own finds none.
    void Exchange(ShareFolder& folder, const std::string& leaving, const std::string& coming);
    /// Under the folder's lock; also on a full disk, where a transaction finds no room.
    void Delete(ShareFolder& folder, const std::string& child);

private:
    const std::string all, ending;

    std::vector<std::string> FilesOf(const std::string& child) const;
    std::vector<std::string> Marks() const;
};
