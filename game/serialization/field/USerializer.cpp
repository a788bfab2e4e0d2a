#include "game/serialization/field/USerializer.h"

USerializer::USerializer(Providers providers, DataTypesDatabase dataTypes,
                         std::unique_ptr<const ISerializationPolicy> policy)
    : dataTypes(std::move(dataTypes)), SerializationPolicy(std::move(policy)), providers(std::move(providers)) {}

DataSerializer* USerializer::TryGetDataSerializer(const engine::Storage& type, bool initialize) {
    std::lock_guard guard(lock);
    std::shared_ptr<DataSerializer> serializer;
    if (auto* known = cache.Find(&type)) {
        serializer = *known;
    } else {
        for (size_t i = 0; i < providers.size() && !serializer; ++i) serializer = providers[i]->TryGet(*this, type);
        cache.Add(&type, serializer);  // before it is initialised: a type may contain itself
    }
    if (serializer && initialize) serializer->RootInitialize(*this);
    return serializer.get();
}

void USerializer::Clear() {
    std::lock_guard guard(lock);
    cache.Clear();
}

std::shared_ptr<DataSerializer>
USerializer::TryGetNonCachedSerializationMethods(const engine::Storage& type,
                                                 const std::function<bool(const ISerializationProvider&)>& filter) {
    for (auto& provider : providers) {
        auto serializer = filter(*provider) ? provider->TryGet(*this, type) : nullptr;
        if (!serializer) continue;
        serializer->RootInitialize(*this);
        return serializer;
    }
    return nullptr;
}
