/*
 * Converts between raw memory and JSON, guided by a `Storage` that says what kind of value lies at
 * an address. `ToJson` and `FromJson` each switch on the kind and call themselves for the parts of
 * records, lists and optionals; integers and enumerations fall through to the default case.
 * Nothing here checks that the address really holds the kind that its `Storage` names, so the two
 * must come from the same description. What does not fit throws std::invalid_argument.
 */
#include "app/driver/Described.h"
#include <algorithm>
#include <charconv>
#include <stdexcept>
#include "app/driver/Paths.h"
#include "engine/core/Color32.h"
#include "engine/core/Date.h"
#include "engine/core/Quaternion.h"
#include "engine/core/Type.h"
#include "engine/core/Vec4.h"

using namespace engine;

namespace {

// An unchecked cast: the caller must have matched T with the kind first.
template <class T> const T& As(const void* value) { return *static_cast<const T*>(value); }

JsonValue Numbers(std::initializer_list<float> numbers) {
    JsonValue::List list;
    for (float number : numbers) list.push_back(Described::Number(number));
    return {list};
}

// Reads exactly as many bytes as the kind has and widens them, with the sign for the signed kinds.
// Kinds without a case of their own are read as 64 bits.
int64_t Integer(Kind kind, const void* value) {
    switch (kind) {
    case Kind::Int8: return As<int8_t>(value);
    case Kind::UInt8: return As<uint8_t>(value);
    case Kind::Int16: return As<int16_t>(value);
    case Kind::UInt16: return As<uint16_t>(value);
    case Kind::Int32: return As<int32_t>(value);
    case Kind::UInt32: return As<uint32_t>(value);
    default: return As<int64_t>(value);
    }
}

void SetInteger(Kind kind, void* value, int64_t number) {
    // The argument only carries the type. The range is checked before the write, so 300 for a
    // UInt8 throws and leaves the old value.
    auto set = [&]<class T>(T) {
        if (!std::in_range<T>(number) && sizeof(T) < 8) throw std::invalid_argument("the number does not fit");
        *static_cast<T*>(value) = static_cast<T>(number);
    };
    switch (kind) {
    case Kind::Int8: return set(int8_t{});
    case Kind::UInt8: return set(uint8_t{});
    case Kind::Int16: return set(int16_t{});
    case Kind::UInt16: return set(uint16_t{});
    case Kind::Int32: return set(int32_t{});
    case Kind::UInt32: return set(uint32_t{});
    default: return set(int64_t{});
    }
}

// The answer refers into `json`, which must outlive it.
template <class T> const T& Expect(const JsonValue& json, const char* what) {
    if (auto* found = std::get_if<T>(&json.content)) return *found;
    throw std::invalid_argument(std::string("wants ") + what);
}

// JSON keeps whole numbers apart as int64_t, so a plain 5 has to be accepted where a float or
// double is wanted.
double ExpectNumber(const JsonValue& json) {
    if (auto* whole = std::get_if<int64_t>(&json.content)) return static_cast<double>(*whole);
    return Expect<double>(json, "a number");
}

/// As many floats in a row as the list has; what is left away stays.
void SetFloats(const JsonValue& json, void* value, size_t count) {
    // Treats the value as an array of floats, so it suits only types that are nothing but floats
    // in a row. `[1, 2]` for a Vec3 sets the first two and keeps the third.
    auto& list = Expect<JsonValue::List>(json, "a list of numbers");
    if (list.size() > count) throw std::invalid_argument("wants no more than " + std::to_string(count) + " numbers");
    for (size_t i = 0; i < list.size(); ++i) static_cast<float*>(value)[i] = static_cast<float>(ExpectNumber(list[i]));
}

void SetInteger(const JsonValue& json, const Storage& storage, void* value) {
    // An enumeration can be given by the name of a choice. A number is taken too, without a look
    // at the choices, while a text for a plain integer ends in the error below.
    if (auto* name = std::get_if<std::string>(&json.content); name && storage.type) {
        for (const Type::Choice& choice : storage.type->choices)
            if (choice.name == *name) return SetInteger(storage.kind, value, choice.value);
        throw std::invalid_argument(*name + " is no " + storage.type->fullName);
    }
    SetInteger(storage.kind, value, Expect<int64_t>(json, "a whole number"));
}

// Touches only the fields that the JSON names, in its order; the others keep their values.
void SetRecord(const JsonValue& json, const Type& type, void* value) {
    for (auto& [name, member] : Expect<JsonValue::Map>(json, "a record")) {
        const FieldInfo* field = type.Field(name);
        if (!field) throw std::invalid_argument(type.fullName + " has no field " + name);
        field->Write(value, [&, &member = member](void* part) { Described::FromJson(member, *field->storage, part); });
    }
}

}

JsonValue Described::Number(float number) {
    char text[40];
    double same = number;                      // 0.1f read as a double would be 0.10000000149
    // The shortest text that gives the same float is read back as a double, so 0.1f turns into the
    // double 0.1.
    std::from_chars(text, std::to_chars(text, std::end(text), number).ptr, same);
    // Whole numbers lose their fraction: 3.0f is shown as 3. The clamp keeps the cast to int32_t
    // within its range, so 2e9 is compared with 1e9, differs and stays a double.
    if (same == static_cast<double>(static_cast<int32_t>(std::clamp(same, -1e9, 1e9)))) return {static_cast<int64_t>(same)};
    return {same};
}

JsonValue Described::Path(const Object* object) {
    if (!object) return {};
    return {object->Path()};
}

// Reads without changing anything. What comes out can mostly go back in through `FromJson`, but a
// date is only shown.
JsonValue Described::ToJson(const Storage& storage, const void* value) {
    switch (storage.kind) {
    case Kind::Bool: return {As<bool>(value)};
    case Kind::Float: return Number(As<float>(value));
    case Kind::Double: return {As<double>(value)};
    case Kind::Text: return {As<std::string>(value)};
    case Kind::Vec2: return Numbers({As<Vec2>(value).x, As<Vec2>(value).y});
    case Kind::Vec3: return Numbers({As<Vec3>(value).x, As<Vec3>(value).y, As<Vec3>(value).z});
    case Kind::Vec4: return Numbers({As<Vec4>(value).x, As<Vec4>(value).y, As<Vec4>(value).z, As<Vec4>(value).w});
    case Kind::Quaternion: return Numbers({As<Quaternion>(value).x, As<Quaternion>(value).y, As<Quaternion>(value).z, As<Quaternion>(value).w});
    // Goes through the `Value` overload, which spells out the four channels. Without its own
    // branch for Color there, the two overloads would call each other without end.
    case Kind::Color: return ToJson(Value(As<Color>(value)));
    case Kind::Color32: return ToJson(Value(Color(As<Color32>(value))));
    case Kind::Date: return {As<Date>(value).Text("yyyy-MM-dd HH:mm:ss")};
    // The target is looked up by its id, and if that finds none the reference reads as null.
    case Kind::Reference: return Path(Object::Find(As<RefBase>(value).Id()));
    case Kind::Record: {
        JsonValue::Map record;
        // The type's own fields come first, then those of its base, and so on up the chain.
        for (const Type* type = storage.type; type; type = type->base)
            for (const FieldInfo& field : type->fields)
                field.Read(value, [&](const void* part) { record.emplace_back(field.name, ToJson(*field.storage, part)); });
        return {record};
    }
    // An optional is handled as a list of at most one element: empty reads as null, otherwise as
    // the bare element. The const_cast is there because `At` hands out writable elements; here
    // they are only read.
    case Kind::List: case Kind::Optional: {
        JsonValue::List list;
        for (int i = 0; i < storage.count(value); ++i)
            storage.At(const_cast<void*>(value), i, [&](void* element) { list.push_back(ToJson(*storage.element, element)); });
        if (storage.kind == Kind::List) return {list};
        return list.empty() ? JsonValue() : list[0];
    }
    default: break;
    }
    // What is left counts as an integer. An enumeration shows the name of its choice, or the bare
    // number when no choice has that value.
    int64_t number = Integer(storage.kind, value);
    if (storage.type)
        for (const Type::Choice& choice : storage.type->choices)
            if (choice.value == number) return {choice.name};
    return {number};
}

JsonValue Described::ToJson(const Value& value) {
    // Chooses by the type held at the moment. Doubles are shown with the precision of a float, as
    // in `Number`; types without a branch of their own go to the overload for described storage.
    return std::visit([]<class T>(const T& content) -> JsonValue {
        if constexpr (std::is_same_v<T, std::monostate>) return {};
        else if constexpr (std::is_same_v<T, double>) return Number(static_cast<float>(content));
        else if constexpr (std::is_same_v<T, Ref<Object>>) return Path(content);
        else if constexpr (std::is_same_v<T, Color>) return Numbers({content.r, content.g, content.b, content.a});
        else if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, std::string>) return {content};
        else return ToJson(StorageOf<T>(), &content);
    }, value.content);
}

// Writes straight into `value`, which must already hold a live object of the described kind, since
// assignments and resizes work on what is there.
void Described::FromJson(const JsonValue& json, const Storage& storage, void* value) {
    switch (storage.kind) {
    case Kind::Bool: *static_cast<bool*>(value) = Expect<bool>(json, "true or false"); break;
    case Kind::Float: *static_cast<float*>(value) = static_cast<float>(ExpectNumber(json)); break;
    case Kind::Double: *static_cast<double*>(value) = ExpectNumber(json); break;
    case Kind::Text: *static_cast<std::string*>(value) = Expect<std::string>(json, "a text"); break;
    case Kind::Vec2: SetFloats(json, value, 2); break;
    case Kind::Vec3: SetFloats(json, value, 3); break;
    case Kind::Vec4: case Kind::Quaternion: case Kind::Color: SetFloats(json, value, 4); break;
    case Kind::Color32: {
        // Starts from the present color, so that a list of three numbers leaves the fourth channel
        // alone. The floats live in a temporary because a Color32 does not consist of floats.
        Color color = *static_cast<Color32*>(value);
        SetFloats(json, &color, 4);
        *static_cast<Color32*>(value) = static_cast<Color32>(color);
        break;
    }
    case Kind::Date: throw std::invalid_argument("a date cannot be set");
    case Kind::Reference:
        // Index 0 is JSON's null, which clears the reference. Everything else must be a path, and
        // its target is looked up for the type that the reference wants.
        storage.point(value, json.content.index() ? &Paths::Target(Expect<std::string>(json, "a path or null"), *storage.type) : nullptr);
        break;
    case Kind::Record: SetRecord(json, *storage.type, value); break;
    case Kind::List: {
        auto& list = Expect<JsonValue::List>(json, "a list");
        // The size comes first, so that every index below has an element to fill; afterwards the
        // list is as long as the one given.
        storage.resize(value, static_cast<int>(list.size()));
        for (size_t i = 0; i < list.size(); ++i)
            storage.At(value, static_cast<int>(i), [&](void* element) { FromJson(list[i], *storage.element, element); });
        break;
    }
    case Kind::Optional:
        // Null empties the optional; anything else makes sure that there is one element and fills
        // it.
        storage.resize(value, json.content.index() ? 1 : 0);
        if (json.content.index()) storage.At(value, 0, [&](void* element) { FromJson(json, *storage.element, element); });
        break;
    default: SetInteger(json, storage, value);
    }
}
