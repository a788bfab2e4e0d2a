#pragma once
#include "engine/core/Value.h"
#include "engine/device/json/JsonWriter.h"

/// What the driver answers. A reference reads as the path of its target.
class Answer : public engine::JsonWriter {
public:
    void Path(const engine::Object* object);  // null when none
    void Any(const engine::Value& value);
    template <class T> void Plain(const T& value) { Described(engine::StorageOf<T>(), &value); }

protected:
    void Reference(engine::Object* target) override { Path(target); }
};
