#pragma once
#include <cstdint>
#include <span>
#include <type_traits>

/// FNV-1a. The results are stored in saves by way of the list of assets.
template <class T> uint32_t HashOf(std::span<const T> values, uint32_t hash = 2166136261) {
    for (T value : values) hash = (hash ^ std::make_unsigned_t<T>(value)) * 16777619;
    return hash;
}
