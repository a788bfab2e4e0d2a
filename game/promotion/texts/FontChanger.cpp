#include "game/promotion/texts/FontChanger.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/text/Font.h"
#include "engine/ui/Label.h"
#include "game/promotion/texts/TranslationSystem.h"

void FontChanger::ValidateFont() {
    for (const LanguageObject& font : _fonts) {
        if (font.language != TranslationSystem::Language()) continue;
        _text->font = font.fontAsset;
        _text->fontSize *= font.fontSizeMultiplier;
    }
}

void FontChanger::LanguageObject::Describe(TypeBuilder<LanguageObject>& type) {
    type.Name("Game", "CrossPromo.FontChanger+LanguageObject");
    type.Field("language", &LanguageObject::language);
    type.Field("fontAsset", &LanguageObject::fontAsset);
    type.Field("fontSizeMultiplier", &LanguageObject::fontSizeMultiplier);
}
template struct Registered<FontChanger::LanguageObject>;

void FontChanger::Describe(TypeBuilder<FontChanger>& type) {
    type.Name("Game", "CrossPromo.FontChanger");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_text", &FontChanger::_text);
    type.Field("_fonts", &FontChanger::_fonts);
    type.Method("ValidateFont", &FontChanger::ValidateFont);
}
template struct Registered<FontChanger>;
