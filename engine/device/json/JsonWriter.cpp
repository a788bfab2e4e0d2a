#include "engine/device/json/JsonWriter.h"
#include <charconv>
#include <cmath>
#include <initializer_list>
#include <nlohmann/json.hpp>
#include "engine/core/Date.h"
#include "engine/core/IWriteHooks.h"
#include "engine/core/Type.h"
#include "engine/core/math/Quaternion.h"
#include "engine/core/math/Vec4.h"

namespace engine {

void JsonWriter::Break() {
    if (pretty) text.append("\n").append(static_cast<size_t>(level) * 4, ' ');
}

void JsonWriter::BeginValue() {
    if (named || level == 0) {
        named = false;
        return;
    }
    if (!first) text += ',';
    first = false;
    Break();
}

void JsonWriter::Open(char bracket) {
    BeginValue();
    text += bracket;
    ++level;
    first = true;
}

void JsonWriter::Close(char bracket) {
    --level;
    if (!first) Break();
    text += bracket;
    first = false;
}

void JsonWriter::Name(std::string_view name) {
    Text(name);
    text += pretty ? ": " : ":";
    named = true;
}

template <class T> void JsonWriter::Number(T value) {
    char digits[40];
    text.append(digits, std::to_chars(digits, digits + sizeof digits, value).ptr);
}

template <class T> void JsonWriter::Fraction(T value) {
    if (!std::isfinite(value)) return Null();
    BeginValue();
    size_t start = text.size();
    Number(value);
    if (text.find_first_of(".e", start) == text.npos) text += ".0";
}

void JsonWriter::Null() {
    BeginValue();
    text += "null";
}
void JsonWriter::Bool(bool value) {
    BeginValue();
    text += value ? "true" : "false";
}
void JsonWriter::Integer(int64_t value) {
    BeginValue();
    Number(value);
}
void JsonWriter::Unsigned(uint64_t value) {
    BeginValue();
    Number(value);
}
void JsonWriter::Float(float value) {
    // Readers go through a double. Of all floats only this one's shortest digits are then rounded to its neighbour.
    if (std::fabs(value) == 7.038531e-26f) Double(value);
    else Fraction(value);
}
void JsonWriter::Double(double value) { Fraction(value); }

void JsonWriter::Text(std::string_view value) {
    BeginValue();
    text += nlohmann::json(value).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

void JsonWriter::Reference(Object* target) { target ? Integer(target->Id()) : Integer(0); }

void JsonWriter::Free(const JsonValue& value) {
    if (auto* boolean = value.As<bool>()) Bool(*boolean);
    else if (auto* integer = value.As<int64_t>()) Integer(*integer);
    else if (auto* large = value.As<uint64_t>()) Unsigned(*large);
    else if (auto* number = value.As<double>()) Double(*number);
    else if (auto* words = value.As<std::string>()) Text(*words);
    else if (auto* list = value.As<JsonValue::List>()) {
        BeginList();
        for (const JsonValue& element : *list) Free(element);
        EndList();
    } else if (auto* map = value.As<JsonValue::Map>()) {
        BeginMap();
        for (auto& [name, member] : *map) {
            Name(name);
            Free(member);
        }
        EndMap();
    } else Null();
}

void JsonWriter::Described(const Storage& storage, const void* value) {
    auto floats = [&](std::initializer_list<float> all) {
        BeginList();
        for (float one : all) Float(one);
        EndList();
    };
    switch (storage.kind) {
    case Kind::Bool: return Bool(*static_cast<const bool*>(value));
    case Kind::Int8: return Integer(*static_cast<const int8_t*>(value));
    case Kind::UInt8: return Integer(*static_cast<const uint8_t*>(value));
    case Kind::Int16: return Integer(*static_cast<const int16_t*>(value));
    case Kind::UInt16: return Integer(*static_cast<const uint16_t*>(value));
    case Kind::Int32: return Integer(*static_cast<const int32_t*>(value));
    case Kind::UInt32: return Integer(*static_cast<const uint32_t*>(value));
    case Kind::Int64: return Integer(*static_cast<const int64_t*>(value));
    case Kind::UInt64: return Unsigned(*static_cast<const uint64_t*>(value));
    case Kind::Float: return Float(*static_cast<const float*>(value));
    case Kind::Double: return Double(*static_cast<const double*>(value));
    case Kind::Text: return Text(*static_cast<const std::string*>(value));
    case Kind::Date: return Integer(static_cast<const Date*>(value)->ToBinary());
    case Kind::Reference: return Reference(storage.Target(value));
    case Kind::Vec2: {
        auto& v = *static_cast<const Vec2*>(value);
        return floats({v.x, v.y});
    }
    case Kind::Vec3: {
        auto& v = *static_cast<const Vec3*>(value);
        return floats({v.x, v.y, v.z});
    }
    case Kind::Vec4: {
        auto& v = *static_cast<const Vec4*>(value);
        return floats({v.x, v.y, v.z, v.w});
    }
    case Kind::Quaternion: {
        auto& q = *static_cast<const Quaternion*>(value);
        return floats({q.x, q.y, q.z, q.w});
    }
    case Kind::Color: {
        auto& c = *static_cast<const Color*>(value);
        return floats({c.r, c.g, c.b, c.a});
    }
    case Kind::Color32: {
        auto& c = *static_cast<const Color32*>(value);
        BeginList();
        for (int channel : {c.r, c.g, c.b, c.a}) Integer(channel);
        return EndList();
    }
    case Kind::Record:
        if (storage.type->hooks) storage.type->hooks(const_cast<void*>(value))->BeforeWrite();
        BeginMap();
        Members(*storage.type, value);
        return EndMap();
    case Kind::List: {
        BeginList();
        int count = storage.count(value);
        for (int i = 0; i < count; ++i)
            storage.At(const_cast<void*>(value), i, [&](void* element) { Described(*storage.element, element); });
        return EndList();
    }
    case Kind::Optional:
        if (storage.count(value) == 0) return Null();
        return storage.At(const_cast<void*>(value), 0, [&](void* element) { Described(*storage.element, element); });
    }
}

void JsonWriter::Members(const Type& type, const void* owner) {
    if (type.base) Members(*type.base, owner);
    for (const FieldInfo& field : type.fields) {
        Name(field.name);
        field.Read(owner, [&](const void* value) { Described(*field.storage, value); });
    }
}

}
