#pragma once
#include <string>
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

struct LanguageObject;

/// Another size and place of a text for languages with long words.
class TranslationException : public Component {
public:
    struct LanguageObject {
        std::string language;
        int fontSize = 0;
        float fontLineSpacing = 0;
        Vec2 position{};

        static void Describe(TypeBuilder<LanguageObject>& type);
    };

    std::vector<LanguageObject> list;

    void SetLanguage(const std::string& language) {}  // the start decides, once

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<TranslationException>& type);
    friend TypeAccess;
};
