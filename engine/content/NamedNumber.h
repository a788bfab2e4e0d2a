#pragma once
#include <cstdint>
#include <string_view>

namespace engine {

/// The number that content means by "#name": positive, and above all that are picked by hand.
/// Saves hold these numbers, so the way they are made is file format.
constexpr int32_t NamedNumber(std::string_view name) {
    constexpr uint32_t lowest = 100'000, count = INT32_MAX - lowest;
    uint64_t hash = 0xcbf29ce484222325;  // FNV-1a
    for (char letter : name) hash = (hash ^ static_cast<unsigned char>(letter)) * 0x100000001b3;
    return static_cast<int32_t>(lowest + hash % count);
}

}
