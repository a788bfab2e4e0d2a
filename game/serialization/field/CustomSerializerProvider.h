#pragma once
#include "game/serialization/field/USerializer.h"

/// Types whose stored form is written by hand.
class CustomSerializerProvider : public ISerializationProvider {
public:
    /// Makes a serializer, or none where the kinds of values it needs are not numbered.
    using Factory = std::shared_ptr<DataSerializer> (*)(const DataTypesDatabase& dataTypes);

    CustomSerializerProvider();  // with the plain values, texts, dates and the engine's values

    template <class T> void Add(Factory factory) { Add(engine::StorageOf<T>(), factory); }

    std::shared_ptr<DataSerializer> TryGet(USerializer& serializer, const engine::Storage& type) override;

private:
    TypeDictionary<Factory> factories{512};

    void Add(const engine::Storage& type, Factory factory);
    template <class T, class Logic, size_t Size = sizeof(T)> void AddValue();
    void AddRecords();
};
