#include "game/promotion/texts/TranslationData.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"

bool CrossPromo::TranslationData::TryGetTranslation(const std::string& key, std::string& translation) const {
    auto entry = std::ranges::find(Entries, key, &TranslationEntry::Key);
    translation = entry != Entries.end() ? entry->Translation : "";
    return entry != Entries.end();
}

void CrossPromo::TranslationData::Add(const TranslationData& other) {
    Entries.insert(Entries.end(), other.Entries.begin(), other.Entries.end());
}

void CrossPromo::TranslationEntry::Describe(TypeBuilder<TranslationEntry>& type) {
    type.Name("Game", "CrossPromo.TranslationEntry");
    type.Field("Key", &TranslationEntry::Key);
    type.Field("Translation", &TranslationEntry::Translation);
}
template struct Registered<CrossPromo::TranslationEntry>;

void CrossPromo::TranslationData::Describe(TypeBuilder<TranslationData>& type) {
    type.Name("Game", "CrossPromo.TranslationData");
    type.Field("Entries", &TranslationData::Entries);
}
template struct Registered<CrossPromo::TranslationData>;
