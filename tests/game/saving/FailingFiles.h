#pragma once
#include <climits>
#include "engine/device/FileError.h"
#include "game/serialization/files/SimpleFileInterface.h"

/// Local files that stop changing after so many changes, as they do for a game that is killed.
class FailingFiles : public SimpleFileInterface {
public:
    int changesLeft = INT_MAX;
    bool diskIsFull = false;  // then only new files fail
    bool canRename = true;
    std::vector<std::string> replaced;

    using SimpleFileInterface::SimpleFileInterface;

    FileStream CreateFile(const std::string& path) override {
        Change(true);
        FileStream file = SimpleFileInterface::CreateFile(path);
        Change(true);  // emptied, and not yet written
        return file;
    }
    FileStream TakeOver(const std::string& own, const std::string& path) override {
        if (!canRename) return IFileInterface::TakeOver(own, path);
        Change(true);
        return SimpleFileInterface::TakeOver(own, path);
    }
    void DeleteFile(const std::string& path) override {
        Change(false);
        SimpleFileInterface::DeleteFile(path);
    }
    void MoveFile(const std::string& from, const std::string& to) override {
        Change(false);
        if (canRename) SimpleFileInterface::MoveFile(from, to);
        else IFileInterface::MoveFile(from, to);
        replaced.push_back(to);
    }

private:
    void Change(bool needsRoom) {
        if (changesLeft-- <= 0 && (needsRoom || !diskIsFull)) throw FileError("No space left on device");
    }
};
