#include "game/promotion/client/WebFileClient.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Web.h"
#include "engine/device/json/Json.h"
#include "engine/scene/tasks/OnWorker.h"
#include "game/promotion/client/DataHostingConfig.h"
#include "game/promotion/client/HttpResponseCache.h"
#include "game/promotion/client/StreamDownloader.h"

namespace {
bool IsNetworkReachable() { return Device::Current().network != "none"; }

std::string KeyForAddress(const std::string& key) {
    std::string encoded;
    for (unsigned char byte : key) {
        if (byte >= '!' && byte <= '~') encoded += static_cast<char>(byte);
        else encoded += {'%', "0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
    }
    return encoded;
}

Task<> DownloadInto(std::shared_ptr<FileStream> stream, std::string url, ProgressDelegate progress, CancelToken token) {
    auto downloader = std::make_shared<StreamDownloader>(stream);
    downloader->Progress = progress;
    WebRequest request(url);
    request.largestAnswer = WebFileClient::LargestFile;
    request.seconds = 120;
    WebAnswer answer = co_await Web::Get(request, token, downloader);
    if (!answer.IsSuccess()) throw WebError("the server answered " + std::to_string(answer.status), answer.status);
}
}

WebFileClient::WebFileClient(std::string configFileUrl, const std::string& cacheDirectory)
    : _configFileUrl(std::move(configFileUrl)) {
    if (_configFileUrl.empty()) throw std::invalid_argument("configFileUrl");
    if (cacheDirectory.empty()) throw std::invalid_argument("cacheDirectory");
    _cacheService = std::make_shared<FileCacheService>(cacheDirectory);
}

void WebFileClient::SetInitState(InitializationState state) {
    if (std::exchange(_initState, state) != state) InitStateChanged.Raise(state);
}

Task<> WebFileClient::UpdateExistingObjectsAsync() {
    auto self = shared_from_this();
    SetInitState(InitializationState::Initializing);
    _existingObjects.clear();
    indexAsked = Clock::Now();
    try {
        std::string text =
            co_await HttpResponseCache::GetAsync(_configFileUrl, Files::Join(Files::Persistent(), "HTTPClient"));
        std::function<DataHostingConfig()> parse = [text] { return Json::Read<DataHostingConfig>(text); };
        DataHostingConfig config = co_await OnWorker(parse);
        for (const DataHostingConfig::FileInfo& file : config.FileInfos)
            if (!_existingObjects.emplace(file.Key, file.Hash).second)
                throw std::runtime_error("The key " + file.Key + " is listed twice");
        _basePath = config.BaseUrl.empty() ? _configFileUrl.substr(0, _configFileUrl.rfind('/')) : config.BaseUrl;
        SetInitState(InitializationState::Initialized);
    } catch (const std::exception& error) {
        indexFailed = Clock::Now();
        SetInitState(InitializationState::Failed);
        Log::Error(std::string("Failed to get hosting config") + error.what());
        Log::Exception(std::current_exception());
    }
}

Task<> WebFileClient::InitializeAsync(bool force, CancelToken) {
    if (_initState == InitializationState::Initialized && !force) co_return;
    if (!IsNetworkReachable()) co_return SetInitState(InitializationState::NoInternet);
    if (!force && Clock::Now() < indexFailed + RetryPause) co_return;
    if (!IsUpdating()) _updateExistingTask = UpdateExistingObjectsAsync();
    co_await *_updateExistingTask;
}

Task<bool> WebFileClient::WaitForIndex(std::string key, CancelToken token) {
    constexpr double Patience = 1;
    Task<> index = InitializeAsync(false, token);
    if (!index.IsDone()) co_await _cacheService->WaitReadCacheFileAsync(token);
    while (!index.IsDone()) {
        if (Clock::Now() > indexAsked + Patience && _cacheService->HasFile(key)) co_return false;
        co_await NextFrame(token);
    }
    co_return true;
}

Task<> WebFileClient::UpdateLater(GetFileParameters parameters) {
    auto self = shared_from_this();
    parameters.ProgressCallback = nullptr;  // the caller has its file and may be gone
    co_await *_updateExistingTask;
    if (_initState == InitializationState::Initialized) co_await GetFile(parameters, CancelToken());
}

Task<std::string> WebFileClient::GetFile(GetFileParameters parameters, CancelToken token) {
    auto self = shared_from_this();
    const std::string key = parameters.Key;
    if (!AcceptKey(key)) co_return "";
    const bool isOnline = IsNetworkReachable();
    bool takesAnyVersion = !isOnline && _initState != InitializationState::Initialized;
    if (!takesAnyVersion) {
        const bool isIndexHere = co_await WaitForIndex(key, token);
        if (!isIndexHere) UpdateLater(parameters);
        takesAnyVersion = !isIndexHere;
    }
    Handle handle = co_await _cacheService->GetHandleAsync(key, token);
    FileCacheService::StoredFile cached = _cacheService->GetFileInfo(*handle);
    if (takesAnyVersion && cached.path.empty() && isOnline) {  // it has gone from the disk since
        co_await InitializeAsync(false, token);
        takesAnyVersion = false;
    }

    auto listed = _existingObjects.find(key);
    if (!takesAnyVersion && listed == _existingObjects.end()) {
        Log::Warning(key + " does not exist in _existingObjects dictionary! Init state is " + NameOf(_initState) +
                     " dictionary size is " + std::to_string(_existingObjects.size()));
    } else if (!cached.path.empty() && (takesAnyVersion || cached.hash == listed->second)) {
        co_return cached.path;
    } else if (!isOnline) {
        Log::Warning("Internet not reachable");
        co_return cached.path;
    } else {
        const bool hasArrived = co_await Download(handle, listed->second, parameters.ProgressCallback, token);
        if (token.IsCancelled()) throw Cancelled();
        if (!hasArrived) co_return cached.path;  // rather an old copy than none
        cached = _cacheService->GetFileInfo(*handle);
        if (cached.path.empty()) Log::Error("Just downloaded " + key + " but file does not exist!");
    }
    if (parameters.Preprocess && !cached.path.empty())
        co_await PreprocessInPlace(cached.path, parameters.Preprocess, token);
    co_return cached.path;
}

Task<bool> WebFileClient::Download(Handle handle, std::string version, ProgressDelegate progress, CancelToken token) {
    if (auto pause = pauses.find(handle->Key); pause != pauses.end() && Clock::Now() < pause->second) co_return false;
    while (_downloading.size() >= MaxDownloads) co_await Seconds(0.2f, token);
    _downloading.insert(handle->Key);
    const std::string url = _basePath + "/" + KeyForAddress(handle->Key);
    FileCacheService::Writer write = [=](std::shared_ptr<FileStream> stream) {
        return DownloadInto(stream, url, progress, token);
    };
    bool hasArrived = false;
    try {
        co_await _cacheService->AddFileAsync(handle, write, version);
        hasArrived = true;
    } catch (const Cancelled&) {  // the caller looks at the token
    } catch (const std::exception& error) {
        auto* answer = dynamic_cast<const WebError*>(&error);
        if (answer && answer->isOverLimit) pauses[handle->Key] = Clock::Now() + RefusalPause;
        else if (_cacheService->HasFile(handle->Key)) pauses[handle->Key] = Clock::Now() + RetryPause;
        Log::Exception("Could not download " + handle->Key + ": " + error.what());
    }
    _downloading.erase(handle->Key);
    co_return hasArrived;
}

Task<FileState> WebFileClient::GetFileState(std::string key, CancelToken token) {
    auto self = shared_from_this();
    if (_downloading.contains(key)) co_return FileState::Downloading;
    Handle handle = co_await _cacheService->GetHandleAsync(key, token);
    const FileCacheService::StoredFile cached = _cacheService->GetFileInfo(*handle);
    if (cached.path.empty()) co_return FileState::None;
    while (IsUpdating()) co_await NextFrame(token);
    auto listed = _existingObjects.find(key);
    co_return listed == _existingObjects.end() || listed->second == cached.hash ? FileState::Ready
                                                                                : FileState::RequireUpdate;
}

Task<bool> WebFileClient::ProcessFile(std::string key, PreprocessDelegate preprocess, CancelToken token) {
    auto self = shared_from_this();
    Handle handle = co_await _cacheService->GetHandleAsync(key, token);
    const std::string path = _cacheService->GetFileInfo(*handle).path;
    if (path.empty()) co_return false;
    co_await PreprocessInPlace(path, preprocess, token);
    co_return true;
}

Task<std::vector<std::string>> WebFileClient::ListFilesAsync(std::string directory, CancelToken token) {
    auto self = shared_from_this();
    std::function<bool(const std::string&)> isBelow = [directory](const std::string& key) {
        return key.starts_with(directory);
    };
    if (_initState != InitializationState::Initialized) {
        if (!IsNetworkReachable()) co_return co_await _cacheService->GetLocalKeys(isBelow, token);
        co_await InitializeAsync(false, token);
        if (token.IsCancelled()) throw Cancelled();
    }
    std::vector<std::string> keys;
    for (const auto& listed : _existingObjects)
        if (isBelow(listed.first)) keys.push_back(listed.first);
    co_return keys;
}
