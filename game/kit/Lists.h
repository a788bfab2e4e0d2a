#pragma once
#include <algorithm>
#include <vector>
#include "engine/core/Random.h"
#include "game/core/Engine.h"

// Designers' lists may be short and saved indexes may be anything: nothing here reads past an end or draws for ever.
namespace Kit {

template <class T> int Count(const std::vector<T>& list) { return static_cast<int>(list.size()); }
template <class T> bool Has(const std::vector<T>& list, int index) { return index >= 0 && index < Count(list); }
template <class T, class V> bool Contains(const std::vector<T>& list, const V& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

/// None, or a default value, outside the list.
template <class T> T At(const std::vector<T>& list, int index) {
    return Has(list, index) ? list[static_cast<size_t>(index)] : T{};
}
template <class T> T AnyOf(const std::vector<T>& list) { return At(list, Chance().Below(0, Count(list))); }

// Indexes for `count` things. With no things they are 0.
inline int Limited(int index, int count) { return std::max(0, std::min(index, count - 1)); }
inline int Wrapped(int index, int count) { return count > 0 ? (index % count + count) % count : 0; }
/// By lot, and not the current one, unless there is no other.
inline int Another(int current, int count) {
    if (count < 2) return 0;
    if (current < 0 || current >= count) return Chance().Below(0, count);
    return (current + Chance().Below(1, count)) % count;
}

}
