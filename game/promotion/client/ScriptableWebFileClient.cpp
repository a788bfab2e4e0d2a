#include "game/promotion/client/ScriptableWebFileClient.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "game/promotion/client/WebFileClient.h"
#include "game/promotion/events/CrosspromoEvents.h"

WebFileClient& ScriptableWebFileClient::CheckCreatedClient() {
    if (!_webClient) {
        _webClient = std::make_shared<WebFileClient>(_configFileUrl, Files::Join(Files::Persistent(), _cacheSubfolder));
        _webClient->InitStateChanged.Add(this, &ScriptableWebFileClient::TakeInitState);
        CrosspromoEvents::AddApplicationPauseListener(this, &ScriptableWebFileClient::SaveAtPause);
    }
    return *_webClient;
}

void ScriptableWebFileClient::TakeInitState(InitializationState state) {
    initState = state;
    SendInitStateChanged(state);
}

// A paused app may be ended without another frame.
void ScriptableWebFileClient::SaveAtPause(bool paused) {
    if (paused) _webClient->Cache().SaveChanges();
}

Task<> ScriptableWebFileClient::InitializeAsync(bool force, CancelToken token) {
    return CheckCreatedClient().InitializeAsync(force, token);
}

Task<std::string> ScriptableWebFileClient::GetFileAsync(GetFileParameters& parameters, CancelToken token) {
    return CheckCreatedClient().GetFileAsync(parameters, token);
}

Task<bool> ScriptableWebFileClient::ProcessFile(std::string key, PreprocessDelegate preprocess, CancelToken token) {
    return CheckCreatedClient().ProcessFile(std::move(key), std::move(preprocess), token);
}

Task<FileState> ScriptableWebFileClient::GetFileState(std::string key, CancelToken token) {
    return CheckCreatedClient().GetFileState(std::move(key), token);
}

Task<std::vector<std::string>> ScriptableWebFileClient::ListFilesAsync(std::string directory, CancelToken token) {
    return CheckCreatedClient().ListFilesAsync(std::move(directory), token);
}

Task<> ScriptableWebFileClient::DeleteCache() { return CheckCreatedClient().DeleteCache(); }

void ScriptableWebFileClient::ReportDamaged(const std::string& key) { CheckCreatedClient().ReportDamaged(key); }

void ScriptableWebFileClient::Describe(TypeBuilder<ScriptableWebFileClient>& type) {
    type.Name("Game", "ScriptableWebFileClient");
    type.Base<ScriptableFileClient>();
    type.Field("_configFileUrl", &ScriptableWebFileClient::_configFileUrl);
    type.Field("_cacheSubfolder", &ScriptableWebFileClient::_cacheSubfolder);
}
template struct Registered<ScriptableWebFileClient>;
