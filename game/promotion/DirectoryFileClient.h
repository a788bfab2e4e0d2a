#pragma once
#include "game/promotion/ScriptableFileClient.h"

/// Serves a folder of the content, or one elsewhere by its full path.
class DirectoryFileClient : public ScriptableFileClient {
public:
    Task<std::string> GetFileAsync(std::string key, CancelToken token) override;
    Task<std::vector<std::string>> ListFilesAsync(std::string directory, CancelToken token) override;

private:
    std::string _basePath;  // saved

    static void Describe(TypeBuilder<DirectoryFileClient>& type);
    friend TypeAccess;
};
