#include "engine/device/Settings.h"
#include "engine/core/Log.h"
#include "engine/device/FileError.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonError.h"

namespace engine {

namespace {
struct SettingsFile {
    std::string path;
    JsonValue values;
    bool isWritten = true;

    explicit SettingsFile(std::string where) : path(std::move(where)), values{JsonValue::Map()} {
        if (!Files::FileExists(path)) return;
        try {
            JsonValue read = Json::Read<JsonValue>(Files::ReadText(path));
            if (!read.As<JsonValue::Map>()) throw JsonError("is no map", 1, 1);
            values = std::move(read);
        } catch (const JsonError& error) {
            StartAnew(error.what());
        } catch (const UnreadableFile& error) {
            StartAnew(error.what());
        }
    }

    void StartAnew(const std::string& reason) {
        Log::Error("Settings are damaged and start anew: " + path + ": " + reason);
        Files::SetAside(path);
    }

    JsonValue::Map& Members() { return std::get<JsonValue::Map>(values.content); }

    void Write() {
        try {
            Files::Replace(path, Json::Write(values, true));
            isWritten = true;
        } catch (const FileError& error) {
            isWritten = false;
            Log::Error(std::string("Settings last only until the program ends: ") + error.what());
        }
    }
};

SettingsFile& TheSettings() {
    static SettingsFile file(Files::Join(Files::Persistent(), "settings.json"));
    if (std::string path = Files::Join(Files::Persistent(), "settings.json"); path != file.path)
        file = SettingsFile(path);
    return file;
}

template <class T> const T* FindSetting(std::string_view key) {
    const JsonValue* value = TheSettings().values.Find(key);
    return value ? value->As<T>() : nullptr;
}

template <class T> void ChangeSetting(std::string_view key, T value) {
    SettingsFile& file = TheSettings();
    const T* old = FindSetting<T>(key);
    if (old && *old == value && file.isWritten) return;
    auto* known = const_cast<JsonValue*>(file.values.Find(key));
    if (!known) known = &file.Members().emplace_back(std::string(key), JsonValue()).second;
    known->content = std::move(value);
    file.Write();
}
}

bool Settings::Has(std::string_view key) { return TheSettings().values.Find(key); }

int32_t Settings::GetInt(std::string_view key, int32_t otherwise) {
    auto* value = FindSetting<int64_t>(key);
    return value && *value == static_cast<int32_t>(*value) ? static_cast<int32_t>(*value) : otherwise;
}
float Settings::GetFloat(std::string_view key, float otherwise) {
    auto* value = FindSetting<double>(key);
    return value ? static_cast<float>(*value) : otherwise;
}
std::string Settings::GetText(std::string_view key, std::string_view otherwise) {
    auto* value = FindSetting<std::string>(key);
    return value ? *value : std::string(otherwise);
}

void Settings::Set(std::string_view key, int32_t value) { ChangeSetting<int64_t>(key, value); }
void Settings::Set(std::string_view key, float value) { ChangeSetting<double>(key, value); }
void Settings::Set(std::string_view key, std::string_view value) {
    ChangeSetting<std::string>(key, std::string(value));
}

void Settings::Delete(std::string_view key) {
    if (std::erase_if(TheSettings().Members(), [&](auto& member) { return member.first == key; }))
        TheSettings().Write();
}

}
