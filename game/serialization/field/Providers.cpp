#include "game/serialization/field/Providers.h"
#include "game/serialization/field/ClassDataSerializer.h"
#include "game/serialization/field/CustomSerializerProvider.h"
#include "game/serialization/field/ListDataSerializer.h"
#include "game/serialization/field/OptionalDataSerializer.h"

using engine::Kind, engine::Storage;

static const Storage* IntegerStorage(Kind kind) {
    switch (kind) {
    case Kind::Int8: return &engine::StorageOf<int8_t>();
    case Kind::UInt8: return &engine::StorageOf<uint8_t>();
    case Kind::Int16: return &engine::StorageOf<int16_t>();
    case Kind::UInt16: return &engine::StorageOf<uint16_t>();
    case Kind::Int32: return &engine::StorageOf<int32_t>();
    case Kind::UInt32: return &engine::StorageOf<uint32_t>();
    case Kind::Int64: return &engine::StorageOf<int64_t>();
    case Kind::UInt64: return &engine::StorageOf<uint64_t>();
    default: return nullptr;
    }
}

std::shared_ptr<DataSerializer> EnumSerializer::TryGet(USerializer& serializer, const Storage& type) {
    const Storage* integer = IntegerStorage(type.kind);
    return integer && integer != &type ? Borrowed(serializer.TryGetDataSerializer(*integer, false)) : nullptr;
}

std::shared_ptr<DataSerializer> ListSerializer::TryGet(USerializer& serializer, const Storage& type) {
    auto* arrays = serializer.dataTypes.TryGet<ArrayDataTypeLogic>();
    if (!type.element || !arrays) return nullptr;
    DataSerializer* elements = serializer.TryGetDataSerializer(*type.element, false);
    if (!elements) return nullptr;
    Kind inner = type.element->kind;
    bool hasNone = inner == Kind::Text || inner == Kind::List ||
                   (inner == Kind::Record && dynamic_cast<ClassDataSerializer*>(elements));
    if (type.kind == Kind::Optional && hasNone) return std::make_shared<OptionalDataSerializer>(type, *elements);
    return std::make_shared<ListDataSerializer>(type, *elements, arrays->Value);
}

std::shared_ptr<DataSerializer> ClassSerializationProvider::TryGet(USerializer& serializer, const Storage& type) {
    auto* objects = serializer.dataTypes.TryGet<ObjectDataTypeLogic>();
    if (type.kind != Kind::Record || !objects || type.type->fullName.empty()) return nullptr;
    if (!serializer.SerializationPolicy->ShouldSerialize(*type.type)) return nullptr;
    return std::make_shared<ClassDataSerializer>(*type.type, objects->Value);
}

USerializer::Providers ProvidersUtils::GetDefaultProviders() {
    USerializer::Providers providers;
    providers.push_back(std::make_unique<CustomSerializerProvider>());
    providers.push_back(std::make_unique<EnumSerializer>());
    providers.push_back(std::make_unique<ListSerializer>());
    providers.push_back(std::make_unique<ClassSerializationProvider>());
    return providers;
}
