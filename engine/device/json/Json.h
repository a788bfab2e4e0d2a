#pragma once
#include <string>
#include <string_view>
#include "engine/core/Storage.h"
#include "engine/device/json/JsonValue.h"

/// Described records, lists and single values to text and back, by the names of their fields. Missing
/// members keep their value, unknown ones are skipped, lists are replaced whole. Text that does not fit
/// throws `JsonError`.
namespace engine::Json {

/// In a text. One of two letters takes some 50 bytes of memory. The largest file of the game has 40,000.
constexpr size_t MostValues = 500'000;

std::string Write(const void* value, const Storage& storage, bool pretty);
void ReadOver(std::string_view text, void* value, const Storage& storage, size_t mostValues = MostValues);

template <class T> std::string Write(const T& value, bool pretty = false) {
    return Write(&value, StorageOf<T>(), pretty);
}

/// Reads completely before it changes anything.
template <class T>
    requires(!std::is_base_of_v<Object, T>)
void ReadOver(std::string_view text, T& value) { ReadOver(text, &value, StorageOf<T>()); }
void ReadOver(std::string_view text, Object& object);  // into its fields

template <class T> T Read(std::string_view text) {
    T value{};
    ReadOver(text, value);
    return value;
}

// To and from free values, without a class that describes them.
std::string Write(const JsonValue& value, bool pretty = false);
template <> JsonValue Read<JsonValue>(std::string_view text);

}
