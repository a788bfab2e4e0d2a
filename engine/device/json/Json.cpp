#include "engine/device/json/Json.h"
#include "engine/core/Type.h"
#include "engine/device/json/JsonError.h"
#include "engine/device/json/JsonReader.h"
#include "engine/device/json/JsonText.h"
#include "engine/device/json/JsonWriter.h"

namespace engine {

std::string Json::Write(const void* value, const Storage& storage, bool pretty) {
    JsonWriter writer(pretty);
    writer.Described(storage, value);
    return std::move(writer.text);
}

void Json::ReadOver(std::string_view text, void* value, const Storage& storage, size_t mostValues) {
    JsonValue read = Parse(text, mostValues);
    try {
        JsonReader().Read(storage, nullptr, read);
        JsonReader().Read(storage, value, read);
    } catch (const JsonReader::Misfit& misfit) {
        auto [line, column] = PositionOf(text, misfit.value.offset);
        throw JsonError(misfit.what(), line, column);
    }
}

void Json::ReadOver(std::string_view text, Object& object) { ReadOver(text, &object, {Kind::Record, &TypeOf(object)}); }

std::string Json::Write(const JsonValue& value, bool pretty) {
    JsonWriter writer(pretty);
    writer.Free(value);
    return std::move(writer.text);
}

template <> JsonValue Json::Read<JsonValue>(std::string_view text) {
    JsonValue value = Parse(text);
    DropDoubles(value);
    return value;
}

}
