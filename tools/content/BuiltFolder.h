#pragma once
#include <filesystem>
#include <set>
#include <string>

/// A folder that the game reads. Files that are right already stay untouched, others are replaced in one move.
class BuiltFolder {
public:
    explicit BuiltFolder(std::filesystem::path root) : root(std::move(root)) {}

    void Copy(const std::filesystem::path& from, const std::string& name);
    void Write(const std::string& name, const std::string& content);
    /// Deletes every file that was neither copied nor written.
    void Tidy() const;

private:
    std::filesystem::path root;
    std::set<std::filesystem::path> kept;
};
