#include "game/promotion/DirectoryFileClient.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"

Task<std::string> DirectoryFileClient::GetFileAsync(std::string key, CancelToken) {
    co_return Files::FindContent(Files::Join(_basePath, key));
}

Task<std::vector<std::string>> DirectoryFileClient::ListFilesAsync(std::string directory, CancelToken) {
    std::vector<std::string> keys;
    for (const std::string& content : Files::ContentFolders()) {
        std::string base = Files::Join(content, _basePath), folder = Files::Join(base, directory);
        if (!Files::FolderExists(folder)) continue;
        for (const std::string& path : Files::ListFiles(folder, true)) keys.push_back(path.substr(base.size() + 1));
        break;
    }
    co_return keys;
}

void DirectoryFileClient::Describe(TypeBuilder<DirectoryFileClient>& type) {
    type.Name("Game", "DirectoryFileClient");
    type.Base<ScriptableFileClient>();
    type.Field("_basePath", &DirectoryFileClient::_basePath);
}
template struct Registered<DirectoryFileClient>;
