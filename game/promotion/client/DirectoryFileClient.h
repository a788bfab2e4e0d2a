#pragma once
#include "game/promotion/client/ScriptableFileClient.h"

/// Serves a folder of the content, or one elsewhere by its full path. It needs no network and keeps no cache.
class DirectoryFileClient : public ScriptableFileClient {
public:
    std::string _basePath;

    Task<> InitializeAsync(bool force, CancelToken token) override;
    Task<std::string> GetFileAsync(GetFileParameters& parameters, CancelToken token) override;
    Task<bool> ProcessFile(std::string key, PreprocessDelegate preprocess, CancelToken token) override;
    Task<FileState> GetFileState(std::string key, CancelToken token) override;
    Task<std::vector<std::string>> ListFilesAsync(std::string directory, CancelToken token) override;
    Task<> DeleteCache() override;

private:
    Task<std::string> Find(std::string key) const;

    static void Describe(TypeBuilder<DirectoryFileClient>& type);
    friend TypeAccess;
};
