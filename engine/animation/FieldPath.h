#pragma once
#include <string>
#include <string_view>
#include "engine/core/Ref.h"
#include "engine/core/Value.h"
#include "engine/device/json/JsonValue.h"
#include "engine/scene/fwd.h"

namespace engine {

/// A value in a tree of objects, as designers name it: "Lever:position.y", "Lamp:SpriteRenderer.sprite",
/// "Lamp:active". Without an object it is the root's own: "SpriteRenderer.color.a".
class FieldPath {
public:
    std::string object;  // the part before ":"

    FieldPath() = default;
    /// Throws a `Misfit` of the value when there is no such field.
    FieldPath(const JsonValue& where, std::string_view text);

    /// How the value lies in memory, a single number of it as a float.
    const Storage& StoredAs() const;

    void Bind(SceneObject* owner);  // the object itself, not the root
    bool IsBound() const { return owner; }
    Value Get() const;  // nothing when it is not bound
    void Set(const Value& value) const;

private:
    enum class Own : uint8_t { None, Position, Rotation, Scale, Active };

    Own own = Own::None;  // what belongs to an object rather than to a component
    const Type* type = nullptr;
    const FieldInfo* field = nullptr;
    int axis = -1;  // of a vector or colour
    Ref<Object> owner;

    Value GetWhole() const;
    const Storage& WholeStoredAs() const;
};

}
