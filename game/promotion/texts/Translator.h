#pragma once
#include <map>
#include <optional>
#include <set>
#include <string>
#include "engine/scene/Asset.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

struct IFileClient;
class ScriptableFileClient;

/// The texts of the promotion screens. They come from the content service, a file for each language,
/// on top of one with the texts that all languages start from.
class Translator : public Asset {
public:
    std::string DefaultTranslationFile;
    std::string TranslationsDirectory = "Translations";
    Ref<ScriptableFileClient> FileClient;
    Ref<ScriptableFileClient> DevelopmentFileClient;

    Task<bool> PreloadLanguageAsync(std::string language);  // false: no texts for it
    Task<std::optional<std::string>> GetTranslationAsync(std::string language, std::string key, CancelToken token);

private:
    using Texts = std::map<std::string, std::string>;
    std::map<std::string, Texts> _translationDatas;
    std::map<std::string, Task<bool>> _initTasks;  // the last load of each language
    std::optional<Task<Texts>> _getFallback;
    std::set<std::string> missing;  // listed files that were not to be had; look-ups ask for them again

    bool Lacks(const std::string& fileName) const;
    bool IsWhole(const std::string& language) const {
        return !Lacks(language + ".json") && !Lacks(DefaultTranslationFile);
    }
    const std::string* Find(const std::string& language, const std::string& key) const;
    Task<bool> LoadLanguage(std::string language);
    Task<Texts> InitializeAsync(std::string language);
    Task<Texts> Get(Ref<IFileClient> client, std::vector<std::string> files, std::string fileName,
                    Texts translationData);

    static void Describe(TypeBuilder<Translator>& type);
    friend TypeAccess;
};
