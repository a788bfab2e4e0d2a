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
    const size_t start = static_cast<size_t>(position);
    if (start > bytes.size()) bytes.resize(start);
    const auto known = static_cast<ptrdiff_t>(std::min(from.size(), bytes.size() - start));
    std::copy(from.begin(), from.begin() + known, bytes.begin() + position);
    bytes.insert(bytes.end(), from.begin() + known, from.end());
    position += static_cast<int64_t>(from.size());
}
