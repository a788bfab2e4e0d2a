#pragma once
#include "game/serialization/field/USerializer.h"

/// Null when the kind of value is not numbered.
template <class Serializer, class Logic>
std::shared_ptr<DataSerializer> MakeValueSerializer(const DataTypesDatabase& dataTypes) {
    const Logic* logic = dataTypes.TryGet<Logic>();
    return logic ? std::make_shared<Serializer>(logic->Value) : nullptr;
}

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
