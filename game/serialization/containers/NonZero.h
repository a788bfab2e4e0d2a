#pragma once
#include "game/serialization/containers/ProbingTable.h"

/// Sets and maps for ids and hashes, which are never 0. They double when they are three quarters full.
struct DoublingRule {
    static uint32_t Hash(int32_t key) { return static_cast<uint32_t>(key); }
    static uint32_t Hash(int64_t key) { return static_cast<uint32_t>(key >> 32) ^ static_cast<uint32_t>(key); }
    static int Larger(int size) { return 2 * size; }
};

template <class K, class V> class NonZeroMap : public ProbingTable<K, V, DoublingRule> {
public:
    explicit NonZeroMap(int capacity) : ProbingTable<K, V, DoublingRule>(capacity) {}  // at least 2

    /// False when the key is there already; it then keeps its value.
    bool Insert(K key, V value) { return this->Put(key, std::move(value), false); }
};

template <class K> class NonZeroSet : public NonZeroMap<K, char> {
public:
    using NonZeroMap<K, char>::NonZeroMap;

    bool Insert(K key) { return this->Put(key, 0, false); }
    bool Contains(K key) const { return this->ContainsKey(key); }
};

using NonZeroIntSet = NonZeroSet<int32_t>;
using NonZeroLongSet = NonZeroSet<int64_t>;
template <class V> using NonZeroIntMap = NonZeroMap<int32_t, V>;
template <class V> using NonZeroLongMap = NonZeroMap<int64_t, V>;
using NonZeroIntLongMap = NonZeroIntMap<int64_t>;
using NonZeroLongLongMap = NonZeroLongMap<int64_t>;
