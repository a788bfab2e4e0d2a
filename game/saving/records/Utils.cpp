#include "game/saving/records/Utils.h"
#include <charconv>
#include <stdexcept>
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"

namespace Brenvik::Utils {

int32_t GetInt(const Save& save, const std::string& key, int32_t otherwise) {
    return save.intDictionary.Get(key, otherwise);
}
float GetFloat(const Save& save, const std::string& key, float otherwise) {
    return save.floatDictionary.Get(key, otherwise);
}
std::string GetString(const Save& save, const std::string& key, const std::string& otherwise) {
    return save.stringDictionary.Get(key, otherwise);
}
bool GetBool(const Save& save, const std::string& key, bool otherwise) {
    return save.boolDictionary.Get(key, otherwise);
}

std::string ConvertIntListToString(const std::vector<int>& numbers) {
    std::string text;
    for (int number : numbers) text += std::to_string(number) + "|";
    return text;
}

std::vector<int> ConvertStringToIntList(const std::string& text) {
    std::vector<int> numbers;
    for (size_t begin = 0, end; (end = text.find('|', begin)) != std::string::npos; begin = end + 1) {
        auto [stop, error] = std::from_chars(&text[begin], &text[end], numbers.emplace_back());
        if (error != std::errc() || stop != &text[end])
            throw std::invalid_argument("Not a number: " + text.substr(begin, end - begin));
    }
    return numbers;
}

void Serialize_New(const std::string& path, Save save) {
    save.BeforeWrite();
    Files::Replace(path, Json::Write(save));
}

Save Deserialize_New(const std::string& path) {
    Save save = Json::Read<Save>(Files::ReadText(path));
    save.AfterRead();
    return save;
}

}
