#include "game/runtime/texts/UserInterfaceTranslatorStateMachine.h"
#include "engine/animation/StateMachine.h"
#include "engine/content/ContentCheck.h"
#include "engine/core/TypeBuilder.h"
#include "game/runtime/texts/TranslationManager.h"

void UserInterfaceTranslatorStateMachine::Wake() {
    if (!comp) Fill(comp);
}
void UserInterfaceTranslatorStateMachine::Start() {
    std::string translation;
    if (comp && TranslationManager::GetDataFromKey(key, translation)) comp->Set(variableName, translation);
}
void UserInterfaceTranslatorStateMachine::Describe(TypeBuilder<UserInterfaceTranslatorStateMachine>& type) {
    type.Name("Game", "UserInterfaceTranslatorStateMachine");
    type.Base<ZDBehaviour>();
    type.Field("comp", &UserInterfaceTranslatorStateMachine::comp);
    type.Field("variableName", &UserInterfaceTranslatorStateMachine::variableName);
    type.Field("key", &UserInterfaceTranslatorStateMachine::key);
}
template struct Registered<UserInterfaceTranslatorStateMachine>;

namespace {
const bool isVariableKeyChecked = ContentCheck::Add<UserInterfaceTranslatorStateMachine>(
    [](UserInterfaceTranslatorStateMachine& translator, ContentCheck& check) {
        TranslationManager::CheckKey(translator.key, "key", check);
    });
}
