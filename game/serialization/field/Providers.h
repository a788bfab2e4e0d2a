#pragma once
#include "game/serialization/field/USerializer.h"

/// Enumerations are stored as their integer.
class EnumSerializer : public ISerializationProvider {
public:
    std::shared_ptr<DataSerializer> TryGet(USerializer& serializer, const engine::Storage& type) override;
};

/// Lists, and what may be none.
class ListSerializer : public ISerializationProvider {
public:
    std::shared_ptr<DataSerializer> TryGet(USerializer& serializer, const engine::Storage& type) override;
};

/// Described records.
class ClassSerializationProvider : public ISerializationProvider {
public:
    std::shared_ptr<DataSerializer> TryGet(USerializer& serializer, const engine::Storage& type) override;
};

namespace ProvidersUtils {
/// All but references to objects.
USerializer::Providers GetDefaultProviders();
}
