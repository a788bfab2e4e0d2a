#pragma once
#include <string>
#include <string_view>
#include "game/core/Engine.h"

namespace engine {
class ContentCheck;
}

/// The game's own texts, by key, in the player's language. What that one lacks comes in English.
/// Languages go by their English names.
class TranslationManager {
public:
    static inline std::string SelectedLanguage;

    static void Initializer();                                // before the first scene
    static void ChangeLanguage(const std::string& language);  // texts already shown stay
    static bool GetDataFromKey(std::string_view key, std::string& result);
    static bool IsUsingFallback();

    /// For the content check: reports a key in that field of the current component which English lacks.
    static void CheckKey(const std::string& key, const char* field, engine::ContentCheck& check);
    /// The same for each text that this language lacks.
    static void CheckLanguage(const std::string& language, const char* field, engine::ContentCheck& check);
};
