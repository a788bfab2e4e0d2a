#pragma once
#include <cstddef>
#include <memory>
#include <vector>
#include "engine/device/Bytes.h"

namespace engine {

/// Reads the pictures of an Ogg Theora film that lies in memory, one after the other.
class Theora {
public:
    explicit Theora(std::shared_ptr<const Bytes> file);
    ~Theora();
    Theora(const Theora&) = delete;

    int Width() const;  // 0 when there is no film to be read
    int Height() const;
    double Rate() const;    // pictures a second
    int CountPictures();    // reads the rest of the film: for one that is not watched
    bool HasEnded() const;  // the picture that is marked as the last was read: never in a film that was cut off

    bool Next();  // false at the end, which a damaged picture is too
    /// Of the last one, as textures want them: four bytes, lowest row first. They take the place of `former` ones.
    std::vector<std::byte> Pixels(std::vector<std::byte> former = {}) const;

private:
    struct Reader;
    std::unique_ptr<Reader> reader;
};

}
