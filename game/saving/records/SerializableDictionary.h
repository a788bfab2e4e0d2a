#pragma once
#include <algorithm>
#include <utility>
#include <vector>
#include "game/core/Engine.h"

/// A small dictionary in the order of adding, which is stored as a list of keys and a list of values.
template <class K, class V> struct SerializableDictionary {
    std::vector<std::pair<K, V>> entries;
    // Filled only around writing and reading. A key without a value at first, which tells that nothing was read.
    std::vector<K> m_keys = std::vector<K>(1);
    std::vector<V> m_values;

    V Get(const K& key, const V& otherwise) const {
        auto found = std::ranges::find(entries, key, &std::pair<K, V>::first);
        return found == entries.end() ? otherwise : found->second;
    }

    void Set(const K& key, const V& value) {
        auto found = std::ranges::find(entries, key, &std::pair<K, V>::first);
        if (found == entries.end()) entries.emplace_back(key, value);
        else found->second = value;
    }

    void CopyFrom(const SerializableDictionary& other) { entries = other.entries; }

    void BeforeWrite() {
        m_keys.clear();
        m_values.clear();
        for (const auto& [key, value] : entries) {
            m_keys.push_back(key);
            m_values.push_back(value);
        }
    }

    /// Lists that are missing or differ in length change nothing.
    void AfterRead() {
        if (m_keys.size() != m_values.size()) return;
        entries.clear();
        for (size_t i = 0; i < m_keys.size(); ++i) Set(m_keys[i], m_values[i]);
        m_keys.clear();
        m_values.clear();
    }
};
