#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <vector>
#include "engine/core/Storage.h"
#include "game/serialization/containers/TypeDictionary.h"
#include "game/serialization/field/DataSerializer.h"
#include "game/serialization/field/SerializationPolicy.h"

class USerializer;

/// Knows how to serialize some types.
struct ISerializationProvider {
    virtual ~ISerializationProvider() = default;

    /// Null when the type is none of its own.
    virtual std::shared_ptr<DataSerializer> TryGet(USerializer& serializer, const engine::Storage& type) = 0;
};

/// Turns described values into bytes and back. What it writes can still be read when fields were added,
/// removed, renamed or given another type since. Types are looked up from any thread.
class USerializer {
public:
    using Providers = std::vector<std::unique_ptr<ISerializationProvider>>;

    /// The first provider that knows a type serializes it.
    USerializer(Providers providers, DataTypesDatabase dataTypes,
                std::unique_ptr<const ISerializationPolicy> policy = std::make_unique<EngineSerializationPolicy>());

    /// Null when no provider knows the type.
    DataSerializer* TryGetDataSerializer(const engine::Storage& type, bool initialize = true);

    bool PreCacheType(const engine::Storage& type) { return TryGetDataSerializer(type); }
    void Clear();  // forgets them all, so nobody may still be using one

    /// A serializer of its own, from the providers that the filter lets through.
    std::shared_ptr<DataSerializer>
    TryGetNonCachedSerializationMethods(const engine::Storage& type,
                                        const std::function<bool(const ISerializationProvider&)>& filter);

    /// False when the type cannot be serialized.
    template <class T>
    bool Serialize(SerializerOutput& output, const T& value, IReferenceWriter* references = nullptr) {
        const DataSerializer* serializer = TryGetDataSerializer(engine::StorageOf<T>());
        if (serializer) serializer->Write(&value, output, references);
        return serializer;
    }

    /// Fills the value; what the stream does not hold stays as it was.
    template <class T> bool TryDeserialize(SerializerInput& input, T& value, IReferenceReader* references = nullptr) {
        const DataSerializer* serializer = TryGetDataSerializer(engine::StorageOf<T>());
        if (serializer) serializer->Read(&value, input, references);
        return serializer;
    }

    const DataTypesDatabase dataTypes;
    const std::unique_ptr<const ISerializationPolicy> SerializationPolicy;
    std::unique_ptr<ILogger> Logger = std::make_unique<EngineLogger>();  // replaced before the first look-up

private:
    Providers providers;
    std::recursive_mutex lock;  // providers look up the types of elements and fields
    TypeDictionary<std::shared_ptr<DataSerializer>> cache{512};
};
