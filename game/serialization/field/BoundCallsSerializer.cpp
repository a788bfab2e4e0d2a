#include "game/serialization/field/BoundCallsSerializer.h"
#include "engine/core/BoundCall.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/math/Vec4.h"

using engine::BoundCall, engine::Color, engine::Object, engine::Ref, engine::Value, engine::Vec2, engine::Vec3,
    engine::Vec4;

/// A call as it is stored. `kind` says which of the values behind it is the argument.
struct StoredCall {
    enum Kind : int32_t { Nothing, Bool, Number, Text, Plane, Space, Tint, Reference };

    Ref<Object> on;
    std::string method;
    int32_t kind = Nothing;
    double number = 0;
    std::string text;
    Vec4 vector{};
    Ref<Object> object;

    StoredCall() = default;
    explicit StoredCall(const BoundCall& call);
    BoundCall Call() const { return {on, method, Argument()}; }
    Value Argument() const;

    static void Describe(engine::TypeBuilder<StoredCall>& type) {
        type.Name("Game", "StoredCall");
        type.Field("on", &StoredCall::on);
        type.Field("method", &StoredCall::method);
        type.Field("kind", &StoredCall::kind);
        type.Field("number", &StoredCall::number);
        type.Field("text", &StoredCall::text);
        type.Field("vector", &StoredCall::vector);
        type.Field("object", &StoredCall::object);
    }
};

StoredCall::StoredCall(const BoundCall& call) : on(call.on), method(call.method) {
    const Value::Content& with = call.with.content;
    if (auto* value = std::get_if<bool>(&with)) {
        kind = Bool;
        number = *value;
    } else if (auto* value = std::get_if<double>(&with)) {
        kind = Number;
        number = *value;
    } else if (auto* value = std::get_if<std::string>(&with)) {
        kind = Text;
        text = *value;
    } else if (auto* value = std::get_if<Vec2>(&with)) {
        kind = Plane;
        vector = {value->x, value->y, 0, 0};
    } else if (auto* value = std::get_if<Vec3>(&with)) {
        kind = Space;
        vector = {value->x, value->y, value->z, 0};
    } else if (auto* value = std::get_if<Color>(&with)) {
        kind = Tint;
        vector = {value->r, value->g, value->b, value->a};
    } else if (auto* value = std::get_if<Ref<Object>>(&with)) {
        kind = Reference;
        object = *value;
    }
}

Value StoredCall::Argument() const {
    switch (kind) {
    case Bool: return number != 0;
    case Number: return number;
    case Text: return text;
    case Plane: return Vec2{vector.x, vector.y};
    case Space: return Vec3{vector.x, vector.y, vector.z};
    case Tint: return Color{vector.x, vector.y, vector.z, vector.w};
    case Reference: return object;
    default: return {};
    }
}

std::shared_ptr<DataSerializer> BoundCallsSerializer::Make(const engine::EventInfo& event, USerializer& serializer) {
    if (!serializer.TryGetDataSerializer(engine::StorageOf<Ref<Object>>())) return nullptr;
    return std::make_shared<BoundCallsSerializer>(
        event, *serializer.TryGetDataSerializer(engine::StorageOf<std::vector<StoredCall>>()));
}

void BoundCallsSerializer::Write(const void* owner, SerializerOutput& output, IReferenceWriter* references) const {
    std::vector<StoredCall> stored;
    for (const BoundCall& call : event.Bound(const_cast<void*>(owner))) stored.emplace_back(call);
    calls.Write(&stored, output, references);
}

void BoundCallsSerializer::Read(void* owner, SerializerInput& input, IReferenceReader* references) const {
    std::vector<StoredCall> stored;
    calls.Read(&stored, input, references);
    auto& bound = event.Bound(owner);
    if (stored.empty() && bound.IsEmpty()) return;
    bound.Change().clear();
    for (const StoredCall& call : stored) bound.Change().push_back(call.Call());
}

template struct Registered<StoredCall>;
