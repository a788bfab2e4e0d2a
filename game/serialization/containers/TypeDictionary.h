#pragma once
#include "game/serialization/containers/IntDictionary.h"

/// A map from types. Whatever describes a type stands for it by its address: `Type` or `Storage`.
template <class V> class TypeDictionary : public ProbingTable<const void*, V, PrimeRule> {
public:
    explicit TypeDictionary(int capacity) : ProbingTable<const void*, V, PrimeRule>(PrimeRule::FirstSize(capacity)) {}

    /// False when the type was there already; its value is replaced.
    bool Add(const void* type, V value) { return this->Put(type, std::move(value), true); }
};
