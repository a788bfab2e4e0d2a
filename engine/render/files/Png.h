#pragma once
#include <span>
#include <string>
#include <vector>
#include "engine/core/math/PixelBox.h"
#include "engine/device/Bytes.h"
#include "engine/render/fwd.h"

/// Picture files. In a file colours are plain and the first row is the highest; in a texture they are
/// multiplied by alpha and the first row is the lowest.
namespace engine::Png {

struct Pixels {
    int width = 0, height = 0;
    std::vector<std::byte> bytes;
};

/// Without the bytes, from the first ones of a file. Width 0 when it is no PNG file.
constexpr size_t HeadSize = 24;
Pixels ReadSize(const Bytes& head);
/// Touches no object, so a worker may do it. Throws std::runtime_error for a damaged file.
Pixels Read(const Bytes& file);

/// Each as `Read` answers it. The rest of the picture takes up no memory, so a few parts of a large one cost far less.
std::vector<Bytes> ReadParts(const Bytes& file, std::span<const PixelBox> parts);

/// As `Read` answers it, but each pixel is the mean of a square of `factor` by `factor`. Only the small one takes up
/// memory.
Pixels ReadShrunk(const Bytes& file, int factor);

Bytes Write(const Texture& texture);

}
