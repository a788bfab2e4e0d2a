#pragma once
#include "game/serialization/field/USerializer.h"

/// Enumerations, and integers under another name (`long long`), are stored as the integer of their size.
class EnumSerializer : public ISerializationProvider {
public:
    std::shared_ptr<DataSerializer> TryGet(USerializer& serializer, const engine::Storage& type) override;
};

/// Lists, and what may be none. A value whose stored form has no way to say none becomes a list of one at most.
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
