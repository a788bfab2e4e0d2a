#include "game/runtime/texts/UserInterfaceTranslatorTextMesh.h"
#include "engine/content/ContentCheck.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/text/TextMesh.h"
#include "game/runtime/texts/TranslationManager.h"

void UserInterfaceTranslatorTextMesh::Wake() {
    if (!text) Fill(text);
}
void UserInterfaceTranslatorTextMesh::Start() {
    std::string translation;
    if (text && TranslationManager::GetDataFromKey(key, translation)) text->text = translation;
}
void UserInterfaceTranslatorTextMesh::Describe(TypeBuilder<UserInterfaceTranslatorTextMesh>& type) {
    type.Name("Game", "UserInterfaceTranslatorTextMesh");
    type.Base<ZDBehaviour>();
    type.Field("text", &UserInterfaceTranslatorTextMesh::text);
    type.Field("key", &UserInterfaceTranslatorTextMesh::key);
}
template struct Registered<UserInterfaceTranslatorTextMesh>;

namespace {
const bool isTextMeshKeyChecked = ContentCheck::Add<UserInterfaceTranslatorTextMesh>(
    [](UserInterfaceTranslatorTextMesh& translator, ContentCheck& check) {
        TranslationManager::CheckKey(translator.key, "key", check);
    });
}
