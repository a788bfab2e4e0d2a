#include "game/serialization/files/FileInterfaceExtensions.h"
#include <span>
#include "engine/core/Log.h"
#include "engine/device/FileError.h"

namespace FileInterfaceExtensions {

static void CheckRoot(const IFileInterface& files, const std::string& path) {
    std::string root = files.RootPath() + "/";
    if (!path.starts_with(root) || (path + "/").find("/../") != path.npos) throw FileError("Using bad path");
}

Bytes ReadAllBytes(IFileInterface& files, const std::string& path) {
    CheckRoot(files, path);
    return files.OpenFile(path).ReadWhole();
}

std::optional<Bytes> TryReadAllBytes(IFileInterface& files, const std::string& path) {
    try {
        if (!files.FileExists(path)) {
            if (files.DirectoryExists(path)) throw UnreadableFile("a folder stands in its place");
            return std::nullopt;
        }
        return files.OpenFileReadOnly(path).ReadWhole();
    } catch (const UnreadableFile& reason) {
        SetAside(files, path, reason.what());
        return std::nullopt;
    }
}

uint64_t Checksum(std::span<const std::byte> bytes) {
    uint64_t hash = 0xcbf29ce484222325;  // FNV-1a
    for (std::byte byte : bytes) hash = (hash ^ static_cast<uint64_t>(byte)) * 0x100000001b3;
    return hash;
}

std::string ReadAllText(IFileInterface& files, const std::string& path) { return ToText(ReadAllBytes(files, path)); }

static std::vector<std::string> SplitLines(const std::string& text) {
    std::vector<std::string> lines;
    size_t start = 0;
    for (size_t end; (end = text.find_first_of("\r\n", start)) != text.npos;) {
        lines.push_back(text.substr(start, end - start));
        start = end + (text.compare(end, 2, "\r\n") == 0 ? 2 : 1);
    }
    lines.push_back(text.substr(start));
    return lines;
}

std::vector<std::string> ReadAllLines(IFileInterface& files, const std::string& path) {
    return SplitLines(ReadAllText(files, path));
}

std::vector<std::string> TryReadAllLines(IFileInterface& files, const std::string& path) {
    std::optional<Bytes> bytes = TryReadAllBytes(files, path);
    return bytes ? SplitLines(ToText(*bytes)) : std::vector<std::string>();
}

void WriteAllBytes(IFileInterface& files, const std::string& path, std::span<const std::byte> bytes) {
    CheckRoot(files, path);
    FileStream file = files.CreateFile(path);
    file.Write(bytes);
    file.Flush();
    file.Close();
}

void WriteAllText(IFileInterface& files, const std::string& path, std::string_view text) {
    WriteAllBytes(files, path, std::as_bytes(std::span(text)));
}

void WriteAllLines(IFileInterface& files, const std::string& path, const std::vector<std::string>& lines) {
    std::string text;
    for (const std::string& line : lines) text += (&line == &lines[0] ? "" : "\n") + line;
    WriteAllText(files, path, text);
}

void SetAside(IFileInterface& files, const std::string& path, const std::string& damage) {
    Log::Error(path + " is damaged and was set aside: " + damage);
    const std::string aside = path + ".damaged";
    const auto isFolder = [&](const std::string& name) {
        return !files.FileExists(name) && files.DirectoryExists(name);
    };
    if (isFolder(aside)) files.DeleteDirectory(aside);
    else if (isFolder(path)) files.DeleteFile(aside);  // no folder takes the place of a file
    files.MoveFile(path, aside);
}

FileStream OpenOrCreateFile(IFileInterface& files, const std::string& path) {
    return files.FileExists(path) ? files.OpenFile(path) : files.CreateFile(path);
}

}
