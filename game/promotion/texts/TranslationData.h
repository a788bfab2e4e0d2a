#pragma once
#include <string>
#include <vector>
#include "game/core/Engine.h"

namespace CrossPromo {

/// A text of the promotion screens and the key it goes by.
struct TranslationEntry {
    std::string Key, Translation;

    static void Describe(TypeBuilder<TranslationEntry>& type);
};

/// One file of them.
struct TranslationData {
    std::vector<TranslationEntry> Entries;

    bool TryGetTranslation(const std::string& key, std::string& translation) const;  // the first of that key
    void Add(const TranslationData& other);

    static void Describe(TypeBuilder<TranslationData>& type);
};

}
