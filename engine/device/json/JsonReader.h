#pragma once
#include <optional>
#include <span>
#include <stdexcept>
#include <string_view>
#include "engine/core/Storage.h"
#include "engine/device/json/JsonValue.h"

namespace engine {

/// Puts JSON into described values. Vectors and colours are lists of numbers, or maps with their letters;
/// a colour may be "#rrggbb" or "#rrggbbaa", an enumeration a name or a number, a record a map, or the list
/// of its values. Null is nothing, 0 or empty.
class JsonReader {
public:
    /// Names the value that does not fit.
    struct Misfit : std::runtime_error {
        const JsonValue& value;
        Misfit(const JsonValue& value, const std::string& text) : runtime_error(text), value(value) {}
    };

    virtual ~JsonReader() = default;

    /// `at` may be null: then nothing changes, and it only throws where something would not fit.
    void Read(const Storage& storage, void* at, const JsonValue& value);

    static std::optional<Color> ColorOf(std::string_view text);  // "#rrggbb" or "#rrggbbaa"

protected:
    virtual void ReadReference(const Storage& storage, void* at,
                               const JsonValue& value);  // an id unless said otherwise
    virtual void ReadInt32(const Storage& storage, void* at, const JsonValue& value);
    virtual void ReadRecord(const Type& type, void* at, const JsonValue& value);
    virtual void UnknownMember(const Type& type, const std::string& name, const JsonValue& value) {}

private:
    template <class T> void ReadInteger(const Storage& storage, void* at, const JsonValue& value);
    Color ReadColor(const Color& before, const JsonValue& value);
    Color32 ReadBytesOfColor(const JsonValue& value);
    void ReadList(const Storage& storage, void* at, const JsonValue& value);
    void ReadFloats(std::span<float> floats, const char* letters, size_t fewest, const JsonValue& value);
};

}
