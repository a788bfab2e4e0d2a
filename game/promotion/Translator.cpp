#include "game/promotion/Translator.h"
#include <utility>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "game/promotion/FileClientExtensions.h"
#include "game/promotion/ScriptableFileClient.h"
#include "game/promotion/TranslationData.h"

Task<bool> Translator::PreloadLanguageAsync(std::string language) {
    if (_translationDatas.contains(language)) co_return true;
    auto running = _initTasks.find(language);
    if (running != _initTasks.end()) {
        Task<Texts> load = running->second;
        co_return !(co_await load).empty();
    }
    Task<Texts> load = InitializeAsync(language);
    _initTasks.emplace(language, load);
    try {
        Texts texts = co_await load;
        _initTasks.erase(language);
        if (texts.empty()) co_return false;
        _translationDatas.emplace(language, std::move(texts));
        co_return true;
    } catch (const InternetNotReachableException&) {
        _initTasks.erase(language);
        Log::Warning("Could not fetch translations for " + language + " because there is no connection!");
        co_return false;
    } catch (...) {
        _initTasks.erase(language);
        throw;
    }
}

Task<std::optional<std::string>> Translator::GetTranslationAsync(std::string language, std::string key,
                                                                 CancelToken token) {
    Task<bool> preload = PreloadLanguageAsync(language);
    while (!preload.IsDone()) co_await NextFrame(token);
    if (!preload.Result()) co_return std::nullopt;
    const Texts& texts = _translationDatas.at(language);
    auto text = texts.find(key);
    if (text == texts.end()) co_return std::nullopt;
    co_return text->second;
}

Task<Translator::Texts> Translator::InitializeAsync(std::string language) {
    Ref<IFileClient> client = App::isDevelopment ? DevelopmentFileClient : FileClient;
    Task<std::vector<std::string>> listing = client->ListFilesAsync(TranslationsDirectory, CancelToken());
    std::vector<std::string> files = co_await listing;
    if (!_getFallback || _getFallback->IsFaulted()) _getFallback = Get(client, files, DefaultTranslationFile, Texts());
    Task<Texts> fallback = *_getFallback;
    Texts texts = co_await fallback;
    Task<Texts> own = Get(client, files, language + ".json", texts);
    co_return co_await own;
}

Task<Translator::Texts> Translator::Get(Ref<IFileClient> client, std::vector<std::string> files, std::string fileName,
                                        Texts translationData) {
    for (const std::string& file : files) {
        if (!file.ends_with(fileName)) continue;
        auto load =
            FileClientExtensions::LoadObjectFromJsonAsync<CrossPromo::TranslationData>(client, file, CancelToken());
        std::optional<CrossPromo::TranslationData> texts = co_await load;
        if (!texts) continue;
        for (CrossPromo::TranslationEntry& text : texts->Entries)
            translationData[text.Key] = std::move(text.Translation);
    }
    co_return translationData;
}

void Translator::Describe(TypeBuilder<Translator>& type) {
    type.Name("Game", "Translator");
    type.Base<Asset>();
    type.Field("DefaultTranslationFile", &Translator::DefaultTranslationFile);
    type.Field("TranslationsDirectory", &Translator::TranslationsDirectory);
    type.Field("FileClient", &Translator::FileClient);
    type.Field("DevelopmentFileClient", &Translator::DevelopmentFileClient);
}
template struct Registered<Translator>;

void CrossPromo::TranslationEntry::Describe(TypeBuilder<TranslationEntry>& type) {
    type.Name("Game", "CrossPromo.TranslationEntry");
    type.Field("Key", &TranslationEntry::Key);
    type.Field("Translation", &TranslationEntry::Translation);
}
template struct Registered<CrossPromo::TranslationEntry>;
