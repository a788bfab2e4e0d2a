#include <algorithm>
#include <cstring>
#include "game/serialization/field/ByteStream.h"

int MemoryStream::Read(std::span<std::byte> to) {
    int64_t count = std::clamp<int64_t>(Length() - position, 0, static_cast<int64_t>(to.size()));
    if (count > 0) std::memcpy(to.data(), bytes.data() + position, static_cast<size_t>(count));
    position += count;
    return static_cast<int>(count);
}

void MemoryStream::Write(std::span<const std::byte> from) {
    size_t start = static_cast<size_t>(position), end = start + from.size();
    if (end > bytes.size()) bytes.resize(end);
    std::copy(from.begin(), from.end(), bytes.begin() + position);
    position += static_cast<int64_t>(from.size());
}
