#pragma once
#include <memory>
#include <mutex>
#include <string>
#include "engine/render/Png.h"

namespace engine {

/// A picture file that is unpacked beside the game. A scene's file names its sprites long before the scene is built,
/// so a worker begins as soon as that is read. It takes one file after the other: the first picture on the screen
/// needs few of them, and the processor has other work by then.
class PictureFile {
public:
    static void ReadAhead(const std::string& path);  // any thread may ask; once for each file
    static std::shared_ptr<PictureFile> Open(const std::string& path);

    explicit PictureFile(std::string path) : path(std::move(path)) {}

    /// Does the work itself if no worker has begun. Throws std::runtime_error for a damaged file.
    Png::Pixels Take();

private:
    std::string path;
    std::once_flag isUnpacked;
    Png::Pixels pixels;
    std::string mistake;

    void Unpack();
    static void UnpackWaiting();
};

}
