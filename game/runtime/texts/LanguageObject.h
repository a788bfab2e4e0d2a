#pragma once
#include <string>
#include <string_view>
#include <vector>
#include "game/core/Engine.h"

/// One text and the key it goes by.
struct TranslationEntry {
    std::string key, data;

    static void Describe(TypeBuilder<TranslationEntry>& type);
};

/// The texts of one language, as their file holds them.
struct LanguageObject {
    std::vector<TranslationEntry> entrys;

    const std::string* GetData(std::string_view key) const;  // the first one with that key, or null

    static void Describe(TypeBuilder<LanguageObject>& type);
};
