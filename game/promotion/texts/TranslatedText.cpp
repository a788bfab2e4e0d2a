#include "game/promotion/texts/TranslatedText.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Label.h"
#include "game/promotion/texts/TranslationSystem.h"
#include "game/promotion/texts/Translator.h"

void TranslatedText::UpdateKey(std::string newKey) {
    _key = std::move(newKey);
    if (_key.empty()) return;
    if (!TranslationSystem::Instance()) return Log::Error("No translation system!", this);
    std::exchange(_tokenSource, CancelSource()).Cancel();  // or a slow look-up would overwrite a later one
    LookUp(_key, _tokenSource.Token());
}

Task<> TranslatedText::LookUp(std::string key, CancelToken token) {
    Ref<Translator> translator = TranslationSystem::Instance()->Translator;
    std::optional<std::string> found =
        co_await translator->GetTranslationAsync(TranslationSystem::Language(), key, token);
    const bool isMissing = !found || found->empty();
    if (token.IsCancelled() || (isMissing && !_showMissingKey)) co_return;
    _text->text = isMissing ? "MISSING_KEY:'" + key + "'" : *found;
    OnTextSet.Raise(this);
}

void TranslatedText::Describe(TypeBuilder<TranslatedText>& type) {
    type.Name("Game", "CrossPromo.TranslatedText");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_key", &TranslatedText::_key);
    type.Field("_text", &TranslatedText::_text);
    type.Field("_showMissingKey", &TranslatedText::_showMissingKey);
    type.Method("UpdateKey", &TranslatedText::UpdateKey);
    type.Event("OnTextSet", &TranslatedText::OnTextSet);
}
template struct Registered<TranslatedText>;
