#include "engine/device/json/JsonReader.h"
#include <algorithm>
#include <charconv>
#include <utility>
#include "engine/core/Date.h"
#include "engine/core/IWriteHooks.h"
#include "engine/core/Type.h"
#include "engine/core/math/Quaternion.h"
#include "engine/core/math/Vec4.h"

namespace engine {

namespace {
template <class T> void Store(void* at, T value) {
    if (at) *static_cast<T*>(at) = std::move(value);
}

double NumberIn(const JsonValue& value) {
    if (auto* number = value.As<double>()) return *number;
    if (auto* integer = value.As<int64_t>()) return static_cast<double>(*integer);
    if (auto* large = value.As<uint64_t>()) return static_cast<double>(*large);
    if (value.IsNull()) return 0;
    throw JsonReader::Misfit(value, "is no number");
}
}

template <class T> void JsonReader::ReadInteger(const Storage& storage, void* at, const JsonValue& value) {
    if (auto* name = value.As<std::string>(); name && storage.type) {
        auto& choices = storage.type->choices;
        auto choice = std::ranges::find(choices, *name, &Type::Choice::name);
        if (choice == choices.end())
            throw Misfit(value, "\"" + *name + "\" is no " + std::string(storage.type->Name()));
        return Store(at, static_cast<T>(choice->value));
    }
    auto store = [&](auto number) {
        if (!std::in_range<T>(number))
            throw Misfit(value, "does not fit into " + std::to_string(sizeof(T) * 8) + " bits");
        Store(at, static_cast<T>(number));
    };
    if (auto* integer = value.As<int64_t>()) return store(*integer);
    if (auto* large = value.As<uint64_t>()) return store(*large);
    if (value.IsNull()) return Store(at, T{});
    auto* number = value.As<double>();  // 3.0 is 3
    if (!number ||
        *number != static_cast<double>(static_cast<int32_t>(std::clamp<double>(*number, INT32_MIN, INT32_MAX))))
        throw Misfit(value, "is no whole number");
    store(static_cast<int32_t>(*number));
}

void JsonReader::ReadFloats(std::span<float> floats, const char* letters, size_t fewest, const JsonValue& value) {
    if (value.IsNull()) return;
    if (auto* list = value.As<JsonValue::List>()) {
        if (list->size() < fewest || list->size() > floats.size())
            throw Misfit(value, "wants " + std::to_string(floats.size()) + " numbers");
        for (size_t i = 0; i < list->size(); ++i) floats[i] = static_cast<float>(NumberIn((*list)[i]));
    } else if (auto* map = value.As<JsonValue::Map>()) {
        for (auto& [name, number] : *map) {
            const char* letter =
                name.size() == 1 ? std::char_traits<char>::find(letters, floats.size(), name[0]) : nullptr;
            if (!letter) throw Misfit(number, "has no " + name);
            floats[static_cast<size_t>(letter - letters)] = static_cast<float>(NumberIn(number));
        }
    } else {
        throw Misfit(value, "wants " + std::to_string(floats.size()) + " numbers");
    }
}

Color JsonReader::ReadColor(const Color& before, const JsonValue& value) {
    auto* text = value.As<std::string>();
    if (!text) {
        float channels[] = {before.r, before.g, before.b, 1};
        ReadFloats(channels, "rgba", 3, value);
        return {channels[0], channels[1], channels[2], channels[3]};
    }
    if (std::optional<Color> color = ColorOf(*text)) return *color;
    throw Misfit(value, "\"" + *text + "\" is no colour");
}

std::optional<Color> JsonReader::ColorOf(std::string_view text) {
    uint32_t bits = 0;
    bool isColor = (text.size() == 7 || text.size() == 9) && text.front() == '#';
    const char* end = text.data() + text.size();
    if (!isColor || std::from_chars(text.data() + 1, end, bits, 16).ptr != end) return std::nullopt;
    if (text.size() == 7) bits = bits << 8 | 0xFF;
    return Color32{static_cast<uint8_t>(bits >> 24), static_cast<uint8_t>(bits >> 16), static_cast<uint8_t>(bits >> 8),
                   static_cast<uint8_t>(bits)};
}

/// Numbers are bytes here.
Color32 JsonReader::ReadBytesOfColor(const JsonValue& value) {
    auto* list = value.As<JsonValue::List>();
    if (!list) return static_cast<Color32>(ReadColor({}, value));
    if (list->size() != 4) throw Misfit(value, "wants 4 numbers");
    uint8_t channels[4];
    for (size_t i = 0; i < 4; ++i) ReadInteger<uint8_t>({Kind::UInt8}, &channels[i], (*list)[i]);
    return {channels[0], channels[1], channels[2], channels[3]};
}

void JsonReader::ReadList(const Storage& storage, void* at, const JsonValue& value) {
    static const JsonValue::List none;
    if (!value.IsNull() && !value.As<JsonValue::List>()) throw Misfit(value, "is no list");
    auto& list = value.IsNull() ? none : *value.As<JsonValue::List>();
    if (!at) {
        for (const JsonValue& element : list) Read(*storage.element, nullptr, element);
        return;
    }
    storage.resize(at, 0);  // old elements lend the new ones nothing
    storage.resize(at, static_cast<int>(list.size()));
    if (int room = storage.count(at); std::cmp_less(room, list.size()))
        throw Misfit(value, "holds " + std::to_string(room) + " values at most");
    for (size_t i = 0; i < list.size(); ++i)
        storage.At(at, static_cast<int>(i), [&](void* element) { Read(*storage.element, element, list[i]); });
}

void JsonReader::Read(const Storage& storage, void* at, const JsonValue& value) {
    auto floats = [&]<class V>(V vector, const char* letters, size_t fewest) {  // what is left out keeps its value
        if (at) vector = *static_cast<V*>(at);
        ReadFloats({&vector.x, sizeof(V) / sizeof(float)}, letters, fewest, value);
        Store(at, vector);
    };
    switch (storage.kind) {
    case Kind::Bool:
        if (!value.IsNull() && !value.As<bool>()) throw Misfit(value, "is neither true nor false");
        return Store(at, !value.IsNull() && *value.As<bool>());
    case Kind::Int8: return ReadInteger<int8_t>(storage, at, value);
    case Kind::UInt8: return ReadInteger<uint8_t>(storage, at, value);
    case Kind::Int16: return ReadInteger<int16_t>(storage, at, value);
    case Kind::UInt16: return ReadInteger<uint16_t>(storage, at, value);
    case Kind::Int32: return ReadInt32(storage, at, value);
    case Kind::UInt32: return ReadInteger<uint32_t>(storage, at, value);
    case Kind::Int64: return ReadInteger<int64_t>(storage, at, value);
    case Kind::UInt64: return ReadInteger<uint64_t>(storage, at, value);
    case Kind::Float: return Store(at, static_cast<float>(NumberIn(value)));
    case Kind::Double: return Store(at, NumberIn(value));
    case Kind::Text:
        if (!value.IsNull() && !value.As<std::string>()) throw Misfit(value, "is no text");
        return Store(at, value.IsNull() ? std::string() : *value.As<std::string>());
    case Kind::Vec2: return floats(Vec2(), "xy", 2);
    case Kind::Vec3: return floats(Vec3(), "xyz", 2);
    case Kind::Vec4: return floats(Vec4(), "xyzw", 4);
    case Kind::Quaternion: return floats(Quaternion(), "xyzw", 4);
    case Kind::Color: return Store(at, ReadColor(at ? *static_cast<Color*>(at) : Color(), value));
    case Kind::Color32: return Store(at, ReadBytesOfColor(value));
    case Kind::Date: {
        int64_t binary = 0;
        ReadInteger<int64_t>({Kind::Int64}, &binary, value);
        return Store(at, Date::FromBinary(binary));
    }
    case Kind::Record:
        ReadRecord(*storage.type, at, value);
        if (at && storage.type->hooks) storage.type->hooks(at)->AfterRead();
        return;
    case Kind::Reference: return ReadReference(storage, at, value);
    case Kind::Optional:
        if (at) storage.resize(at, value.IsNull() ? 0 : 1);
        if (value.IsNull()) return;
        if (at) storage.At(at, 0, [&](void* element) { Read(*storage.element, element, value); });
        else Read(*storage.element, nullptr, value);
        return;
    case Kind::List: return ReadList(storage, at, value);
    }
}

void JsonReader::ReadInt32(const Storage& storage, void* at, const JsonValue& value) {
    ReadInteger<int32_t>(storage, at, value);
}

void JsonReader::ReadRecord(const Type& type, void* at, const JsonValue& value) {
    auto read = [&](const FieldInfo& field, const JsonValue& member) {
        if (at) field.Write(at, [&](void* place) { Read(*field.storage, place, member); });
        else Read(*field.storage, nullptr, member);
    };
    if (value.IsNull()) return;
    if (auto* list = value.As<JsonValue::List>(); list && !type.base) {
        if (list->size() != type.fields.size())
            throw Misfit(value, "wants " + std::to_string(type.fields.size()) + " values");
        for (size_t i = 0; i < list->size(); ++i) read(type.fields[i], (*list)[i]);
        return;
    }
    auto* map = value.As<JsonValue::Map>();
    if (!map) throw Misfit(value, "is no " + std::string(type.Name()));
    for (auto& [name, member] : *map) {
        if (const FieldInfo* field = type.Field(name)) read(*field, member);
        else UnknownMember(type, name, member);
    }
}

void JsonReader::ReadReference(const Storage& storage, void* at, const JsonValue& value) {
    int32_t id = 0;
    ReadInteger<int32_t>({Kind::Int32}, &id, value);
    if (at) storage.point(at, id ? Object::Find(id) : nullptr);
}

}
