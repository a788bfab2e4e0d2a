#pragma once
#include "engine/core/Storage.h"
#include "engine/core/Value.h"
#include "engine/device/JsonValue.h"

/// Described values as JSON and back, as the driver shows and takes them: a reference is the path of its target.
namespace Described {
    engine::JsonValue Number(float number);        // 0.1f is 0.1
    engine::JsonValue Path(const engine::Object* object);      // null when none

    engine::JsonValue ToJson(const engine::Storage& storage, const void* value);
    engine::JsonValue ToJson(const engine::Value& value);

    /// Throws std::invalid_argument when it does not fit.
    void FromJson(const engine::JsonValue& json, const engine::Storage& storage, void* value);
}
