#include "engine/animation/StateMachine.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/TextMesh.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "game/runtime/TranslationException.h"
#include "game/runtime/TranslationManager.h"
#include "game/runtime/UserInterfaceTranslator.h"
#include "game/runtime/UserInterfaceTranslatorStateMachine.h"
#include "game/runtime/UserInterfaceTranslatorTextMesh.h"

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

void TranslationException::Start() {
    if (TranslationManager::IsUsingFallback()) return;
    auto label = Owner().Get<Label>();
    auto mesh = Owner().Get<TextMesh>();
    for (const LanguageObject& other : list) {
        if (other.language != TranslationManager::SelectedLanguage) continue;
        if (label) {
            label->fontSize = static_cast<float>(other.fontSize);
            label->lineSpacing = other.fontLineSpacing;
            if (auto rectangle = Owner().Get<UIRectangle>()) rectangle->SetAnchoredPosition(other.position);
        } else if (mesh) {
            mesh->fontSize = other.fontSize;
            mesh->lineSpacing = other.fontLineSpacing;
            Place().SetPosition({other.position, 0});
        }
    }
}
void TranslationException::LanguageObject::Describe(TypeBuilder<LanguageObject>& type) {
    type.Name("Game", "TranslationException+LanguageObject");
    type.Field("language", &LanguageObject::language);
    type.Field("fontSize", &LanguageObject::fontSize);
    type.Field("fontLineSpacing", &LanguageObject::fontLineSpacing);
    type.Field("position", &LanguageObject::position);
}
template struct Registered<TranslationException::LanguageObject>;
void TranslationException::Describe(TypeBuilder<TranslationException>& type) {
    type.Name("Game", "TranslationException");
    type.Base<Component>();
    type.Field("list", &TranslationException::list);
}
template struct Registered<TranslationException>;
