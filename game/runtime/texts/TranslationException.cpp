#include "game/runtime/texts/TranslationException.h"
#include "engine/animation/StateMachine.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/text/TextMesh.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "game/runtime/texts/TranslationManager.h"
#include "game/runtime/texts/UserInterfaceTranslator.h"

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
    type.Method("SetLanguage", &TranslationException::SetLanguage);
}
template struct Registered<TranslationException>;
