#include "game/menus/unlocks/SmallFiles.h"
#include <filesystem>
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "game/serialization/files/FileInterfaceExtensions.h"
#include "game/serialization/files/IFileInterface.h"

SmallFiles::SmallFiles(IFileInterface* files, std::string_view directoryName) : files(files) {
    if (files) directory = Files::Join(files->RootPath(), std::string(directoryName));
}

std::string SmallFiles::PathOf(const std::string& name) const { return Files::Join(directory, name); }

bool SmallFiles::Has(const std::string& name) const {
    return files && files->DirectoryExists(directory) && files->FileExists(PathOf(name));
}

bool SmallFiles::Read(const std::string& name, const std::function<bool(const Bytes&)>& parse) const {
    bool understood = false;
    Log::Try([&] {
        if (!files) return;
        const std::optional<Bytes> content = FileInterfaceExtensions::TryReadAllBytes(*files, PathOf(name));
        if (!content) return;
        std::string damage = "its content makes no sense";
        try {
            understood = parse(*content);
        } catch (const std::exception& error) {
            damage = error.what();
        }
        if (!understood) FileInterfaceExtensions::SetAside(*files, PathOf(name), damage);
    });
    return understood;
}

void SmallFiles::Write(const std::string& name, std::span<const std::byte> content) const {
    if (!files) return;
    Log::Try([&] {
        if (!files->DirectoryExists(directory)) files->CreateDirectory(directory);
        files->ReplaceFile(PathOf(name), content);
    });
}

void SmallFiles::Delete(const std::string& name) const {
    Log::Try([&] {
        if (Has(name)) files->DeleteFile(PathOf(name));
    });
}

void SmallFiles::CopyMissingTo(const SmallFiles& other) const {
    Log::Try([&] {
        if (!files || !files->DirectoryExists(directory)) return;
        for (const std::string& path : files->GetFiles(directory, "", SearchOption::TopDirectoryOnly))
            if (std::string name = std::filesystem::path(path).filename(); !other.Has(name))
                other.Write(name, FileInterfaceExtensions::ReadAllBytes(*files, path));
    });
}
