#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>
#include "game/promotion/client/FileCacheService.h"
#include "game/promotion/client/IFileClient.h"

/// Reads content from a web server. It fetches the server's index once a run, downloads a file only when the index
/// lists another version than the cache holds, and without a network serves what is cached. So it does while the index
/// is slow to come, and where a download fails; what has changed is then downloaded for a later request.
///
/// It belongs to a `shared_ptr`, which its tasks hold while they run.
class WebFileClient : public Tracked, public IFileClient, public std::enable_shared_from_this<WebFileClient> {
public:
    static constexpr size_t MaxDownloads = 4;  // at once
    static constexpr uint64_t LargestFile = 16 << 20;
    // Seconds: before a failed index is asked for again, or a file of which there is an old copy; and before one that
    // went beyond all limits.
    static constexpr double RetryPause = 10, RefusalPause = 300;

    WebFileClient(std::string configFileUrl, const std::string& cacheDirectory);

    InitializationState InitState() const override { return _initState; }
    Task<> InitializeAsync(bool force, CancelToken token) override;
    Task<std::string> GetFileAsync(GetFileParameters& parameters, CancelToken token) override {
        return GetFile(parameters, token);
    }
    Task<bool> ProcessFile(std::string key, PreprocessDelegate preprocess, CancelToken token) override;
    Task<FileState> GetFileState(std::string key, CancelToken token) override;
    Task<std::vector<std::string>> ListFilesAsync(std::string directory, CancelToken token) override;
    Task<> DeleteCache() override { return _cacheService->DeleteAllCachedFiles(); }
    void ReportDamaged(const std::string& key) override { _cacheService->DropAtNextStart(key); }

    FileCacheService& Cache() const { return *_cacheService; }

private:
    using Handle = std::shared_ptr<FileCacheService::Handle>;

    std::string _basePath, _configFileUrl;
    std::shared_ptr<FileCacheService> _cacheService;
    std::map<std::string, std::string> _existingObjects;  // the index: the version of each key
    std::set<std::string> _downloading;
    std::optional<Task<>> _updateExistingTask;
    double indexAsked = 0, indexFailed = -RetryPause;  // by the `Clock`
    std::map<std::string, double> pauses;              // until when a key's file is not asked for again
    InitializationState _initState = InitializationState::NotInitialized;

    void SetInitState(InitializationState state);
    bool IsUpdating() const { return _updateExistingTask && !_updateExistingTask->IsDone(); }
    Task<> UpdateExistingObjectsAsync();
    /// True when the index is known, or known to be out of reach. False when it is slow and the key is cached.
    Task<bool> WaitForIndex(std::string key, CancelToken token);
    Task<> UpdateLater(GetFileParameters parameters);
    Task<std::string> GetFile(GetFileParameters parameters, CancelToken token);
    Task<bool> Download(Handle handle, std::string version, ProgressDelegate progress, CancelToken token);
};
