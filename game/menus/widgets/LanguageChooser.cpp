#include "game/menus/widgets/LanguageChooser.h"
#include <algorithm>
#include "engine/content/ContentCheck.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Settings.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "game/menus/widgets/ZDValuesEnumerator.h"
#include "game/runtime/texts/TranslationManager.h"
#include "game/runtime/texts/UserInterfaceTranslator.h"

static const bool areLanguagesChecked =
    ContentCheck::Add<LanguageChooser>([](LanguageChooser& chooser, ContentCheck& check) {
        for (const std::string& language : chooser.languages)
            TranslationManager::CheckLanguage(language, "languages", check);
    });

// Merely looking stores nothing: until somebody chooses, the game follows the device.
void LanguageChooser::Start() {
    ZDValuesEnumerator& selector = *Owner().Get<ZDValuesEnumerator>();
    auto current = std::ranges::find(languages, TranslationManager::SelectedLanguage);
    selector.SetLenght(static_cast<uint32_t>(languages.size()));
    selector.indexChanged.Add(this, &LanguageChooser::ShowName);
    selector.SetCurrentIndex(current == languages.end() ? 0 : static_cast<int>(current - languages.begin()));
    selector.indexChanged.Add(this, &LanguageChooser::Choose);
}

void LanguageChooser::ShowName(int index, Graphic* label) { As<Label>(label)->text = ownNames.at(index); }

void LanguageChooser::Choose(int index, Graphic*) {
    Settings::Set("language", languages.at(index));
    TranslationManager::ChangeLanguage(languages.at(index));
    std::vector<Ref<UserInterfaceTranslator>> texts;  // those in view; all others wait until they are shown
    Scenes::All(texts);
    for (const auto& text : texts) text->Translate();
}

void LanguageChooser::Describe(TypeBuilder<LanguageChooser>& type) {
    type.Name("Game", "LanguageChooser");
    type.Base<ZDBehaviour>();
    type.Requires<ZDValuesEnumerator>();
    type.NeverSaved();
    type.Field("languages", &LanguageChooser::languages);
    type.Field("ownNames", &LanguageChooser::ownNames);
}
template struct Registered<LanguageChooser>;
