#pragma once
#include "engine/core/Value.h"
#include "engine/device/json/JsonReader.h"

/// Values that testers give, as designers would in a scene file: a path stands for an object or one of its
/// components. What does not fit throws.
class Given : private engine::JsonReader {
public:
    static void Set(engine::Object& owner, const engine::FieldInfo& field, const engine::JsonValue& value);
    static engine::Value Argument(const engine::Storage& parameter, const engine::JsonValue& value);

private:
    void ReadReference(const engine::Storage& storage, void* at, const engine::JsonValue& value) override;
    void UnknownMember(const engine::Type& type, const std::string& name, const engine::JsonValue& value) override;
};
