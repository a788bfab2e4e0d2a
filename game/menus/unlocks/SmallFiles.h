#pragma once
#include <functional>
#include <span>
#include <string>
#include "engine/device/Bytes.h"
#include "game/core/Engine.h"

struct IFileInterface;

/// One folder of small files, right below the root of a file interface, where resets of the saves do not reach.
/// Without an interface there are no files. Errors are logged and never thrown.
class SmallFiles {
public:
    SmallFiles(IFileInterface* files, std::string_view directoryName);

    /// False when the file is missing or unreadable. One that `parse` refuses, by false or by an error, is set aside,
    /// so that the log tells of it only once.
    bool Read(const std::string& name, const std::function<bool(const Bytes&)>& parse) const;
    void Write(const std::string& name, std::span<const std::byte> content) const;
    void Delete(const std::string& name) const;
    void CopyMissingTo(const SmallFiles& other) const;

private:
    IFileInterface* files;
    std::string directory;

    std::string PathOf(const std::string& name) const;
    bool Has(const std::string& name) const;
};
