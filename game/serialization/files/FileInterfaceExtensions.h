#pragma once
#include <optional>
#include <string_view>
#include "engine/device/Bytes.h"
#include "game/serialization/files/IFileInterface.h"

/// Whole files. A path that leads out of the interface's root is refused before anything is touched. What is written is
/// on the disk afterwards.
namespace FileInterfaceExtensions {

Bytes ReadAllBytes(IFileInterface& files, const std::string& path);
std::string ReadAllText(IFileInterface& files, const std::string& path);
std::vector<std::string> ReadAllLines(IFileInterface& files, const std::string& path);  // a last, empty one too
void WriteAllBytes(IFileInterface& files, const std::string& path, std::span<const std::byte> bytes);
void WriteAllText(IFileInterface& files, const std::string& path, std::string_view text);
void WriteAllLines(IFileInterface& files, const std::string& path, const std::vector<std::string>& lines);
FileStream OpenOrCreateFile(IFileInterface& files, const std::string& path);

/// The whole file; nothing when there is none, or none that can be read: that one is set aside, and costs only itself.
/// Unlike `ReadAllBytes` it changes nothing in a sandbox.
std::optional<Bytes> TryReadAllBytes(IFileInterface& files, const std::string& path);
std::vector<std::string> TryReadAllLines(IFileInterface& files, const std::string& path);
/// Of a file's content, to tell a flipped bit.
uint64_t Checksum(std::span<const std::byte> bytes);

/// Says in the log what is wrong with the file, and gives it a name that nobody looks for.
void SetAside(IFileInterface& files, const std::string& path, const std::string& damage);

}
