#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include "engine/core/Storage.h"
#include "engine/device/json/JsonValue.h"

namespace engine {

/// Writes JSON text, value by value; commas and line breaks come by themselves.
class JsonWriter {
public:
    std::string text;

    explicit JsonWriter(bool pretty = false) : pretty(pretty) {}
    virtual ~JsonWriter() = default;

    void Null();
    void Bool(bool value);
    void Integer(int64_t value);
    void Unsigned(uint64_t value);
    void Float(float value);  // the shortest digits that read back to the same bits; always with a fraction
    void Double(double value);
    void Text(std::string_view value);
    void BeginList() { Open('['); }
    void EndList() { Close(']'); }
    void BeginMap() { Open('{'); }
    void Name(std::string_view name);  // before each value of a map
    void EndMap() { Close('}'); }

    void Free(const JsonValue& value);
    void Described(const Storage& storage, const void* value);
    void Members(const Type& type, const void* owner);  // bases first, without the brackets

protected:
    virtual void Reference(Object* target);  // its id unless said otherwise

private:
    bool pretty, first = true, named = false;
    int level = 0;

    void BeginValue();
    void Break();
    void Open(char bracket);
    void Close(char bracket);
    template <class T> void Number(T value);
    template <class T> void Fraction(T value);
};

}
