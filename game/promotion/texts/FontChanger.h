#pragma once
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Gives a label another font, or size, in some languages.
class FontChanger : public Component {
public:
    struct LanguageObject {
        std::string language;
        Ref<Font> fontAsset;  // none: the standard one
        float fontSizeMultiplier = 1;

        static void Describe(TypeBuilder<LanguageObject>& type);
    };

    Ref<Label> _text;
    std::vector<LanguageObject> _fonts;

    void ValidateFont();

protected:
    void Wake() override { ValidateFont(); }

private:
    static void Describe(TypeBuilder<FontChanger>& type);
    friend TypeAccess;
};
