#pragma once
#include "game/promotion/client/IFileClient.h"

/// Another client, seen from one of its folders: every key gets a prefix. Listed keys come back with it.
class FileClientWrapper : public Tracked, public IFileClient {
public:
    FileClientWrapper(Ref<IFileClient> client, std::string localPath);

    InitializationState InitState() const override { return _client->InitState(); }
    Task<> InitializeAsync(bool force, CancelToken token) override { return _client->InitializeAsync(force, token); }
    Task<std::string> GetFileAsync(GetFileParameters& parameters, CancelToken token) override;
    Task<bool> ProcessFile(std::string key, PreprocessDelegate preprocess, CancelToken token) override;
    Task<FileState> GetFileState(std::string key, CancelToken token) override;
    Task<std::vector<std::string>> ListFilesAsync(std::string directory, CancelToken token) override;
    Task<> DeleteCache() override { return _client->DeleteCache(); }
    void ReportDamaged(const std::string& key) override { _client->ReportDamaged(_localPath + key); }

private:
    Ref<IFileClient> _client;
    std::string _localPath;

    void ClientOnInitStateChanged(InitializationState state) { InitStateChanged.Raise(state); }
};
