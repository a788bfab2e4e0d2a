#include "game/promotion/texts/Translator.h"
#include <algorithm>
#include <utility>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "game/promotion/client/FileClientExtensions.h"
#include "game/promotion/client/ScriptableFileClient.h"
#include "game/promotion/texts/TranslationData.h"

bool Translator::Lacks(const std::string& fileName) const {
    return std::ranges::any_of(missing, [&](const std::string& file) { return file.ends_with(fileName); });
}

const std::string* Translator::Find(const std::string& language, const std::string& key) const {
    auto texts = _translationDatas.find(language);
    if (texts == _translationDatas.end()) return nullptr;
    auto text = texts->second.find(key);
    return text == texts->second.end() ? nullptr : &text->second;
}

Task<bool> Translator::PreloadLanguageAsync(std::string language) {
    if (auto running = _initTasks.find(language); running != _initTasks.end() && !running->second.IsDone())
        co_return co_await running->second;
    if (_translationDatas.contains(language) && IsWhole(language)) co_return true;
    Task<bool> load = LoadLanguage(language);
    _initTasks.insert_or_assign(language, load);
    co_return co_await load;
}

Task<bool> Translator::LoadLanguage(std::string language) {
    try {
        Texts texts = co_await InitializeAsync(language);
        _translationDatas.insert_or_assign(language, std::move(texts));
        co_return true;
    } catch (const InternetNotReachableException&) {
        Log::Warning("Could not fetch translations for " + language + " because there is no connection!");
        co_return false;
    }
}

Task<std::optional<std::string>> Translator::GetTranslationAsync(std::string language, std::string key,
                                                                 CancelToken token) {
    constexpr float RetryPause = 10;
    while (true) {
        Task<bool> preload = PreloadLanguageAsync(language);
        while (!preload.IsDone() && !Find(language, key)) co_await NextFrame(token);
        if (preload.IsDone()) preload.Result();  // throws its error
        if (const std::string* text = Find(language, key)) co_return *text;
        if (IsWhole(language)) co_return std::nullopt;
        co_await Seconds(RetryPause, token);
    }
}

Task<Translator::Texts> Translator::InitializeAsync(std::string language) {
    Ref<IFileClient> client = App::isDevelopment ? DevelopmentFileClient : FileClient;
    Task<std::vector<std::string>> listing = client->ListFilesAsync(TranslationsDirectory, CancelToken());
    std::vector<std::string> files = co_await listing;
    // A client without its index lists nothing. That must not be kept as a language without texts.
    if (files.empty() && client->InitState() != InitializationState::Initialized) throw InternetNotReachableException();
    if (!_getFallback || _getFallback->IsFaulted() || Lacks(DefaultTranslationFile))
        _getFallback = Get(client, files, DefaultTranslationFile, Texts());
    Task<Texts> fallback = *_getFallback;
    Texts texts = co_await fallback;
    Task<Texts> own = Get(client, files, language + ".json", texts);
    co_return co_await own;
}

Task<Translator::Texts> Translator::Get(Ref<IFileClient> client, std::vector<std::string> files, std::string fileName,
                                        Texts translationData) {
    for (const std::string& file : files) {
        if (!file.ends_with(fileName)) continue;
        GetFileParameters parameters(file);
        const std::string path = co_await client->GetFileAsync(parameters, CancelToken());
        if (path.empty()) {
            missing.insert(file);
            continue;
        }
        auto load =
            FileClientExtensions::LoadObjectFromJsonAsync<CrossPromo::TranslationData>(client, file, CancelToken());
        std::optional<CrossPromo::TranslationData> texts = co_await load;
        missing.erase(file);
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
