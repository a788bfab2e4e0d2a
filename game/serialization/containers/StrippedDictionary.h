#pragma once
#include <cstdint>
#include <stdexcept>
#include <unordered_map>

/// A map for keys of any kind, which unlike the tables beside this file can also lose one.
template <class TKey, class TValue> class StrippedDictionary : public std::unordered_map<TKey, TValue> {
public:
    /// A key that is there already is an error.
    void Add(const TKey& key, TValue value) {
        if (!this->try_emplace(key, std::move(value)).second) throw std::invalid_argument("Argument_AddingDuplicate");
    }
    /// Null when the key is not there.
    const TValue* Find(const TKey& key) const {
        auto entry = this->find(key);
        return entry != this->end() ? &entry->second : nullptr;
    }
};

template <class TValue> using UIntDictionary = std::unordered_map<uint32_t, TValue>;
