#pragma once
#include <stdexcept>
#include "game/serialization/containers/PrimeHelpers.h"
#include "game/serialization/containers/ProbingTable.h"

struct PrimeRule {
    static uint32_t Hash(int32_t key) { return static_cast<uint32_t>(key) * 31; }
    static uint32_t Hash(const void* key) { return static_cast<uint32_t>(reinterpret_cast<uintptr_t>(key) >> 4); }
    static int Larger(int size) { return PrimeHelpers::ExpandPrime(size); }

    static int FirstSize(int capacity) {
        if (capacity <= 0) throw std::out_of_range("Negative capacity or 0 for dictionary!");
        return Larger(capacity);
    }
};

/// A map from ids, which are never 0.
template <class V> class IntDictionary : public ProbingTable<int32_t, V, PrimeRule> {
public:
    explicit IntDictionary(int capacity) : ProbingTable<int32_t, V, PrimeRule>(PrimeRule::FirstSize(capacity)) {}

    /// False when the key was there already.
    bool Add(int32_t key, V value, bool replace = true) {
        if (key == 0) throw std::out_of_range("key");
        return this->Put(key, std::move(value), replace);
    }
};

using NativeIntIntDictionary = IntDictionary<int32_t>;
