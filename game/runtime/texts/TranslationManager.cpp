#include "game/runtime/texts/TranslationManager.h"
#include <algorithm>
#include <optional>
#include <stdexcept>
#include "engine/content/ContentCheck.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/device/json/Json.h"
#include "engine/scene/Component.h"
#include "engine/scene/frame/StartUp.h"
#include "game/runtime/texts/LanguageObject.h"

namespace {
std::optional<LanguageObject> _fallbackLanguageData, _currentLanguageData;

constexpr std::string_view languageNames[] = {
    "Afrikaans",  "Arabic",   "Basque",  "Belarusian",    "Bulgarian",  "Catalan",           "Chinese",
    "Czech",      "Danish",   "Dutch",   "English",       "Estonian",   "Faroese",           "Finnish",
    "French",     "German",   "Greek",   "Hebrew",        "Hungarian",  "Icelandic",         "Indonesian",
    "Italian",    "Japanese", "Korean",  "Latvian",       "Lithuanian", "Norwegian",         "Polish",
    "Portuguese", "Romanian", "Russian", "SerboCroatian", "Slovak",     "Slovenian",         "Spanish",
    "Swedish",    "Thai",     "Turkish", "Ukrainian",     "Vietnamese", "ChineseSimplified", "ChineseTraditional",
    "Hindi",      "Unknown"};

std::optional<LanguageObject> ReadLanguage(const std::string& language) {
    std::string path = Files::FindContent("Languages/" + language + ".json");
    if (path.empty()) {
        Log::Info("There are no texts in " + language);
        return std::nullopt;
    }
    try {
        return Json::Read<LanguageObject>(Files::ReadText(path));
    } catch (const std::exception& error) {
        Log::Error(path + ": " + error.what());
        return std::nullopt;
    }
}

// The first scene's labels want their texts as soon as they wake.
const bool languageReadAtStart = StartUp::BeforeFirstScene(0, TranslationManager::Initializer);
}

void TranslationManager::Initializer() {
    _fallbackLanguageData = ReadLanguage("English");
    _currentLanguageData.reset();
    if (!Settings::Has("language")) return ChangeLanguage(Device::Current().language);
    std::string chosen = Settings::GetText("language");
    if (!std::ranges::count(languageNames, chosen))
        throw std::invalid_argument("The setting \"language\" names no language: " + chosen);
    ChangeLanguage(chosen);
}

void TranslationManager::ChangeLanguage(const std::string& language) {
    SelectedLanguage = language;
    _currentLanguageData = language == "English" ? _fallbackLanguageData : ReadLanguage(language);
}

bool TranslationManager::GetDataFromKey(std::string_view key, std::string& result) {
    for (auto* table : {&_currentLanguageData, &_fallbackLanguageData})
        if (const std::string* text = *table ? (*table)->GetData(key) : nullptr) {
            result = *text;
            return true;
        }
    result.clear();
    return false;
}

bool TranslationManager::IsUsingFallback() { return !_currentLanguageData; }

void TranslationManager::CheckKey(const std::string& key, const char* field, ContentCheck& check) {
    if (!key.empty() && !(_fallbackLanguageData && _fallbackLanguageData->GetData(key)))
        check.Report(check.Current(), field, "there is no English text \"" + key + "\"");
}

void TranslationManager::CheckLanguage(const std::string& language, const char* field, ContentCheck& check) {
    const LanguageObject texts = ReadLanguage(language).value_or(LanguageObject{});
    if (!_fallbackLanguageData) return;
    for (const TranslationEntry& text : _fallbackLanguageData->entrys)
        if (!texts.GetData(text.key))
            check.Report(check.Current(), field, "there is no " + language + " text \"" + text.key + "\"");
}
