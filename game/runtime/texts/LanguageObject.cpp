#include "game/runtime/texts/LanguageObject.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"

const std::string* LanguageObject::GetData(std::string_view key) const {
    auto entry = std::ranges::find(entrys, key, &TranslationEntry::key);
    return entry == entrys.end() ? nullptr : &entry->data;
}

void TranslationEntry::Describe(TypeBuilder<TranslationEntry>& type) {
    type.Name("Game", "TranslationEntry");
    type.Field("key", &TranslationEntry::key);
    type.Field("data", &TranslationEntry::data);
}
template struct Registered<TranslationEntry>;

void LanguageObject::Describe(TypeBuilder<LanguageObject>& type) {
    type.Name("Game", "LanguageObject");
    type.Field("entrys", &LanguageObject::entrys);
}
template struct Registered<LanguageObject>;
