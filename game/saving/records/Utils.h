#pragma once
#include <concepts>
#include <optional>
#include "engine/device/Xml.h"
#include "game/saving/records/Save.h"

/// Reading and writing a `Save`. Errors of files and of malformed text reach the caller.
namespace Brenvik::Utils {

int32_t GetInt(const Save& save, const std::string& key, int32_t otherwise);
float GetFloat(const Save& save, const std::string& key, float otherwise);
std::string GetString(const Save& save, const std::string& key, const std::string& otherwise);
bool GetBool(const Save& save, const std::string& key, bool otherwise);

/// A value of a type that the record has no dictionary for changes nothing.
template <class T> void Set(Save& save, const std::string& key, const T& value) {
    if constexpr (std::same_as<T, int32_t>) save.intDictionary.Set(key, value);
    else if constexpr (std::same_as<T, float>) save.floatDictionary.Set(key, value);
    else if constexpr (std::same_as<T, bool>) save.boolDictionary.Set(key, value);
    else if constexpr (std::convertible_to<T, std::string> && !std::is_null_pointer_v<T>)
        save.stringDictionary.Set(key, value);
}

/// Any described record, as XML.
template <class T> std::string Serialize(T record) {
    if constexpr (requires { record.BeforeWrite(); }) record.BeforeWrite();
    return Xml::Write(record);
}

/// None for a blank text.
template <class T> std::optional<T> Deserialize(const std::string& xml) {
    if (xml.find_first_not_of(" \t\r\n") == std::string::npos) return std::nullopt;
    T record = Xml::Read<T>(xml);
    if constexpr (requires { record.AfterRead(); }) record.AfterRead();
    return record;
}

std::string ConvertIntListToString(const std::vector<int>& numbers);  // "1|2|"
std::vector<int> ConvertStringToIntList(const std::string& text);     // drops what follows the last "|"

void Serialize_New(const std::string& path, Save save);  // as JSON
Save Deserialize_New(const std::string& path);

}
