/*
 * Brings a folder up to date without touching what is right already: Copy and Write note each name
 * in `kept`, and Tidy, which has to come last, deletes the rest.
 */
#include "tools/content/BuiltFolder.h"
#include <vector>
#include "tools/content/WholeFile.h"

namespace fs = std::filesystem;

void BuiltFolder::Copy(const fs::path& from, const std::string& name) {
    const fs::path to = *kept.insert(root / name).first, unfinished = to.string() + ".part";
    const fs::file_time_type time = fs::last_write_time(from);
    // Equal time and size count as equal content, which is why a new copy gets the time of its
    // source before the move.
    if (fs::exists(to) && fs::last_write_time(to) == time && fs::file_size(to) == fs::file_size(from)) return;
    WriteFile(unfinished, ReadFile(from));
    fs::last_write_time(unfinished, time);
    fs::rename(unfinished, to);
}

void BuiltFolder::Write(const std::string& name, const std::string& content) {
    const fs::path to = *kept.insert(root / name).first, unfinished = to.string() + ".part";
    if (fs::exists(to) && ReadFile(to) == content) return;
    WriteFile(unfinished, content);
    fs::rename(unfinished, to);
}

void BuiltFolder::Tidy() const {
    // Collected first, as deleting during the walk could upset the iterator.
    std::vector<fs::path> stale;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(root))
        if (!entry.is_directory() && !kept.contains(entry.path())) stale.push_back(entry.path());
    for (const fs::path& path : stale) fs::remove(path);
}
