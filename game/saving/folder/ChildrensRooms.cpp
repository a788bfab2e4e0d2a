#include "game/saving/folder/ChildrensRooms.h"
#include <algorithm>
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/saving/ZDSaveManager.h"
#include "game/saving/folder/ShareFolder.h"

ChildrensRooms::ChildrensRooms()
    : all(ZDSharing::Instance().ShareFolderDirectory() + "-children"), ending("." + Device::Current().app) {}

std::vector<std::string> ChildrensRooms::FilesOf(const std::string& child) const {
    const std::string own = Files::Join(all, child);
    if (!ShareFolder::Files().DirectoryExists(own)) return {};
    return ShareFolder::Files().GetFiles(own, "", SearchOption::AllDirectories);
}

bool ChildrensRooms::AreAny() const {
    IFileInterface& files = ShareFolder::Files();
    return files.DirectoryExists(all) && files.GetFiles(all, "", SearchOption::AllDirectories).size() >
                                             files.GetFiles(all, "", SearchOption::TopDirectoryOnly).size();
}

bool ChildrensRooms::AreAnyOf(const std::string& child) const {
    return std::ranges::any_of(FilesOf(child), [](const auto& file) { return file.ends_with(".roominfo"); });
}

std::vector<std::string> ChildrensRooms::Marks() const {
    if (!ShareFolder::Files().DirectoryExists(all)) return {};
    return ShareFolder::Files().GetFiles(all, ending, SearchOption::TopDirectoryOnly);
}

// The name alone tells, so no damage to a file gives the rooms to another child.
std::string ChildrensRooms::WhoseAreShared() const {
    const std::vector<std::string> marks = Marks();
    return marks.empty() ? ""
                         : marks.front().substr(all.size() + 1, marks.front().size() - all.size() - 1 - ending.size());
}

void ChildrensRooms::NoteWhose(const std::string& child) {
    if (child.empty() || !Marks().empty()) return;
    ShareFolder::Files().CreateDirectory(all);
    ShareFolder::Files().ReplaceFile(Files::Join(all, child) + ending, {});
}

void ChildrensRooms::Exchange(ShareFolder& folder, const std::string& leaving, const std::string& coming) {
    IFileInterface& files = ShareFolder::Files();
    const std::string aside = Files::Join(all, leaving), own = Files::Join(all, coming);
    for (const std::string& old : FilesOf(leaving)) files.DeleteFile(old);
    const std::vector<std::string> world = folder.World(), returning = FilesOf(coming);
    folder.Copy(world, folder.directory, aside);
    // Each game's record tells which build its rooms are of. New rooms are of this one.
    for (const std::string& game : files.GetDirectories(folder.directory, "", SearchOption::TopDirectoryOnly))
        folder.Copy(files.GetFiles(game, ZDSaveManager::FILENAME, SearchOption::TopDirectoryOnly), folder.directory,
                    aside);
    for (const std::string& file : world) files.DeleteFile(file);
    folder.Copy(returning, own, folder.directory);
    for (const std::string& file : returning) files.DeleteFile(file);

    for (const std::string& mark : Marks()) files.DeleteFile(mark);
    NoteWhose(coming);
}

void ChildrensRooms::Delete(ShareFolder& folder, const std::string& child) {
    const std::string own = Files::Join(all, child);
    if (!ShareFolder::Files().DirectoryExists(own)) return;
    ShareFolder::Lock lock(folder);
    for (const std::string& file : FilesOf(child)) ShareFolder::Files().DeleteFile(file);
    ShareFolder::Files().DeleteDirectory(own);
}
