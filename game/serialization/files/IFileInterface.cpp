#include "game/serialization/files/IFileInterface.h"
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "game/serialization/files/FileInterfaceExtensions.h"

void IFileInterface::MoveFile(const std::string& from, const std::string& to) {
    FileInterfaceExtensions::WriteAllBytes(*this, to, FileInterfaceExtensions::ReadAllBytes(*this, from));
    DeleteFile(from);
}

FileStream IFileInterface::TakeOver(const std::string& own, const std::string& path) {
    FileStream file = CreateFile(path);
    file.Write(Files::ReadAll(own));
    Files::DeleteFile(own);
    return file;
}

void IFileInterface::ReplaceFile(const std::string& path, std::span<const std::byte> content) {
    // Two games, or two windows of one, may replace the same file at the same moment: each writes a copy of its own.
    std::string copy = Files::CopyOf(path + "." + std::to_string(std::hash<std::string>()(Files::Cache())));
    try {
        FileInterfaceExtensions::WriteAllBytes(*this, copy, content);
        MoveFile(copy, path);
    } catch (...) {
        Log::Try([&] { DeleteFile(copy); });
        throw;
    }
}
