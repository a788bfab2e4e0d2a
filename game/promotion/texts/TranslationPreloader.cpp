#include "game/promotion/texts/TranslationPreloader.h"
#include "engine/core/TypeBuilder.h"
#include "game/promotion/texts/TranslationSystem.h"
#include "game/promotion/texts/Translator.h"

void TranslationPreloader::Wake() {
    if (auto system = TranslationSystem::Instance(); system && system->Translator)
        system->Translator->PreloadLanguageAsync(TranslationSystem::Language());
}
void TranslationPreloader::Describe(TypeBuilder<TranslationPreloader>& type) {
    type.Name("Game", "TranslationPreloader");
    type.Base<Component>();
}
template struct Registered<TranslationPreloader>;
