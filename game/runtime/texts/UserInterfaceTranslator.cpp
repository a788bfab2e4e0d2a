#include "game/runtime/texts/UserInterfaceTranslator.h"
#include "engine/content/ContentCheck.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Label.h"
#include "game/runtime/texts/TranslationManager.h"

void UserInterfaceTranslator::OnEnabled() { Translate(); }
void UserInterfaceTranslator::SetKey(const std::string& key) {
    _key = key;
    Translate();
}
void UserInterfaceTranslator::Translate() {
    std::string text;
    if (!TranslationManager::GetDataFromKey(_key, text)) return;
    if (auto label = Owner().Get<Label>()) label->text = text;
}
void UserInterfaceTranslator::Describe(TypeBuilder<UserInterfaceTranslator>& type) {
    type.Name("Game", "UserInterfaceTranslator");
    type.Base<ZDBehaviour>();
    type.Field("_key", &UserInterfaceTranslator::_key);
    type.Method("Translate", &UserInterfaceTranslator::Translate);
}
template struct Registered<UserInterfaceTranslator>;

namespace {
const bool isLabelKeyChecked =
    ContentCheck::Add<UserInterfaceTranslator>([](UserInterfaceTranslator& translator, ContentCheck& check) {
        TranslationManager::CheckKey(translator.Key(), "_key", check);
    });
}
