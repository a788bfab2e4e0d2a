#include "game/promotion/client/DirectoryFileClient.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/scene/tasks/OnWorker.h"

Task<> DirectoryFileClient::InitializeAsync(bool, CancelToken token) { co_await Seconds(1, token); }

Task<std::string> DirectoryFileClient::Find(std::string key) const {
    if (!AcceptKey(key)) co_return "";
    co_return Files::FindContent(_basePath + "/" + key);
}

Task<std::string> DirectoryFileClient::GetFileAsync(GetFileParameters& parameters, CancelToken) {
    return Find(parameters.Key);
}

Task<bool> DirectoryFileClient::ProcessFile(std::string key, PreprocessDelegate preprocess, CancelToken token) {
    std::string path = co_await Find(key);
    if (path.empty()) co_return false;
    co_await PreprocessInPlace(path, preprocess, token);
    co_return true;
}

Task<FileState> DirectoryFileClient::GetFileState(std::string, CancelToken) { co_return FileState::Ready; }

Task<std::vector<std::string>> DirectoryFileClient::ListFilesAsync(std::string directory, CancelToken) {
    auto list = [contents = Files::ContentFolders(), basePath = _basePath, directory] {
        std::vector<std::string> keys;
        for (const std::string& content : contents) {
            std::string base = Files::Join(content, basePath) + "/";
            if (!Files::FolderExists(base + directory)) continue;
            for (const std::string& path : Files::ListFiles(base + directory, true))
                keys.push_back(path.substr(base.size()));
            break;
        }
        return keys;
    };
    return OnWorker(list);
}

Task<> DirectoryFileClient::DeleteCache() { co_return; }

void DirectoryFileClient::Describe(TypeBuilder<DirectoryFileClient>& type) {
    type.Name("Game", "DirectoryFileClient");
    type.Base<ScriptableFileClient>();
    type.Field("_basePath", &DirectoryFileClient::_basePath);
}
template struct Registered<DirectoryFileClient>;
