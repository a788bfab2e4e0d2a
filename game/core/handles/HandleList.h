#pragma once
#include <utility>
#include <variant>
#include <vector>
#include "game/core/handles/RefCounter.h"

/// Shares to be given back together, or by the value they were kept under. The list is empty before the
/// first one is disposed, so what a listener adds meanwhile stays.
template <class T = std::monostate> class HandleList {
public:
    void Add(RefCounter::Handle handle, T value = {}) { _entries.emplace_back(std::move(handle), std::move(value)); }

    /// Every one under that value, last first. With `removeAll` all leave the list before the first is disposed.
    void Dispose(const T& value, bool removeAll = false) {
        std::vector<RefCounter::Handle> taken;
        for (size_t i = _entries.size(); i-- > 0;) {
            if (i >= _entries.size() || _entries[i].second != value) continue;  // a listener may shorten the list
            taken.push_back(std::move(_entries[i].first));
            _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(i));
            if (!removeAll) taken.back().Dispose();
        }
        for (RefCounter::Handle& handle : taken) handle.Dispose();
    }

    void DisposeHandles() {
        for (auto& [handle, value] : std::exchange(_entries, {})) handle.Dispose();
    }

private:
    std::vector<std::pair<RefCounter::Handle, T>> _entries;
};
