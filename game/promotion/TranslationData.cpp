#include "game/promotion/TranslationData.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "game/promotion/ScriptableFileClient.h"
#include "game/promotion/Translator.h"

void CrossPromo::TranslationData::Describe(TypeBuilder<TranslationData>& type) {
    type.Name("Game", "CrossPromo.TranslationData");
    type.Field("Entries", &TranslationData::Entries);
}
template struct Registered<CrossPromo::TranslationData>;
