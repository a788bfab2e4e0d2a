#pragma once
#include <memory>
#include "game/promotion/client/ScriptableFileClient.h"

class WebFileClient;

/// A `WebFileClient` as an asset. It touches neither disk nor network before its first use.
class ScriptableWebFileClient : public ScriptableFileClient {
public:
    std::string _configFileUrl;                     // of the server's index
    std::string _cacheSubfolder = "WebFileClient";  // among the app's own files; no two clients may share one

    Task<> InitializeAsync(bool force, CancelToken token) override;
    Task<std::string> GetFileAsync(GetFileParameters& parameters, CancelToken token) override;
    Task<bool> ProcessFile(std::string key, PreprocessDelegate preprocess, CancelToken token) override;
    Task<FileState> GetFileState(std::string key, CancelToken token) override;
    Task<std::vector<std::string>> ListFilesAsync(std::string directory, CancelToken token) override;
    Task<> DeleteCache() override;
    void ReportDamaged(const std::string& key) override;

private:
    std::shared_ptr<WebFileClient> _webClient;

    WebFileClient& CheckCreatedClient();
    void TakeInitState(InitializationState state);
    void SaveAtPause(bool paused);

    static void Describe(TypeBuilder<ScriptableWebFileClient>& type);
    friend TypeAccess;
};
