#pragma once
#include <cstdint>
#include <type_traits>
#include <utility>
#include <vector>

/// The common part of the tables beside this file. Keys lie in one array, where 0 marks an empty slot, so
/// tens of thousands of insertions cost a handful of allocations. Single keys cannot be taken out.
/// `Rule` says where a key belongs and how a full table grows.
template <class K, class V, class Rule> class ProbingTable {
public:
    int Count() const { return count; }
    int Capacity() const { return static_cast<int>(keys.size()); }

    /// Null when the key is not there.
    const V* Find(K key) const {
        if (key == K{}) return nullptr;
        size_t slot = SlotOf(key);
        return keys[slot] == key ? &values[slot] : nullptr;
    }
    V* Find(K key) { return const_cast<V*>(std::as_const(*this).Find(key)); }
    bool ContainsKey(K key) const { return Find(key) != nullptr; }

    /// Calls `each(key, value)` in the order of the slots. One that answers true ends the walk.
    template <class F> void Foreach(F each) const {
        for (size_t slot = 0; slot < keys.size(); ++slot) {
            if (keys[slot] == K{}) continue;
            if constexpr (std::is_void_v<std::invoke_result_t<F&, K, const V&>>) each(keys[slot], values[slot]);
            else if (each(keys[slot], values[slot])) return;
        }
    }

    void Clear() {
        if (count == 0) return;
        keys.assign(keys.size(), K{});
        values.assign(values.size(), V{});
        count = 0;
    }

protected:
    explicit ProbingTable(int size) : keys(static_cast<size_t>(size)), values(keys.size()), full(FullAt(size)) {}

    /// False when the key was there already.
    bool Put(K key, V value, bool replace) {
        size_t slot = SlotOf(key);
        if (keys[slot] == key) {
            if (replace) values[slot] = std::move(value);
            return false;
        }
        keys[slot] = key;
        values[slot] = std::move(value);
        if (++count == full) Grow();
        return true;
    }

private:
    std::vector<K> keys;
    std::vector<V> values;
    int count = 0, full;

    static int FullAt(int size) { return static_cast<int>(static_cast<float>(size) * 0.75f); }

    size_t SlotOf(K key) const {
        size_t slot = static_cast<size_t>(Rule::Hash(key) & 0x7FFFFFFF) % keys.size();
        while (keys[slot] != K{} && keys[slot] != key)
            if (++slot == keys.size()) slot = 0;
        return slot;
    }

    void Grow() {
        auto oldKeys = std::move(keys);
        auto oldValues = std::move(values);
        int size = Rule::Larger(static_cast<int>(oldKeys.size()));
        keys.assign(static_cast<size_t>(size), K{});
        values.assign(keys.size(), V{});
        full = FullAt(size);
        for (size_t old = 0; old < oldKeys.size(); ++old) {
            if (oldKeys[old] == K{}) continue;
            size_t slot = SlotOf(oldKeys[old]);
            keys[slot] = oldKeys[old];
            values[slot] = std::move(oldValues[old]);
        }
    }
};
