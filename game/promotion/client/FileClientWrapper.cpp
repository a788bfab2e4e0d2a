#include "game/promotion/client/FileClientWrapper.h"

FileClientWrapper::FileClientWrapper(Ref<IFileClient> client, std::string localPath)
    : _client(client), _localPath(std::move(localPath)) {
    if (!client) throw std::invalid_argument("client");
    client->InitStateChanged.Add(this, &FileClientWrapper::ClientOnInitStateChanged);
}

Task<std::string> FileClientWrapper::GetFileAsync(GetFileParameters& parameters, CancelToken token) {
    parameters.Key.insert(0, _localPath);
    return _client->GetFileAsync(parameters, token);
}

Task<bool> FileClientWrapper::ProcessFile(std::string key, PreprocessDelegate preprocess, CancelToken token) {
    return _client->ProcessFile(_localPath + key, std::move(preprocess), token);
}

Task<FileState> FileClientWrapper::GetFileState(std::string key, CancelToken token) {
    return _client->GetFileState(_localPath + key, token);
}

Task<std::vector<std::string>> FileClientWrapper::ListFilesAsync(std::string directory, CancelToken token) {
    return _client->ListFilesAsync(_localPath + directory, token);
}
