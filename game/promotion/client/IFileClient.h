#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>
#include "engine/core/Event.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

/// How far a client is with the index of its files.
enum class InitializationState : int32_t { NotInitialized, NoInternet, Initializing, Initialized, Failed };
const char* NameOf(InitializationState state);

/// What a client knows about a key without fetching it.
enum class FileState : int32_t { None, Ready, Downloading, RequireUpdate };

using ProgressDelegate = std::function<void(uint64_t progress, uint64_t total)>;  // in bytes
/// Works on a stored file and answers its path, or that of a new file which is to take its place.
using PreprocessDelegate = std::function<Task<std::string>(std::string path, CancelToken token)>;

struct GetFileParameters {
    std::string Key;
    ProgressDelegate ProgressCallback;
    PreprocessDelegate Preprocess;  // runs on a downloaded file before it is handed out

    explicit GetFileParameters(std::string key) : Key(std::move(key)) {}
};

/// Worth another try when the network is back. Clients never throw it; `FileClientExtensions` do.
struct InternetNotReachableException : std::runtime_error {
    explicit InternetNotReachableException(const std::string& message = "Internet not reachable")
        : runtime_error(message) {}
};

/// Content that may change without a new version of the app, by keys like "Translations/English.json".
struct IFileClient {
    Event<InitializationState> InitStateChanged;

    virtual InitializationState InitState() const = 0;
    /// Never needed before the other calls. Ends normally also when it failed: see `InitState`.
    virtual Task<> InitializeAsync(bool force, CancelToken token) = 0;
    /// A local file to read; empty when there is none to be had, which is no error.
    /// A client may change the parameters, so make new ones for each request.
    virtual Task<std::string> GetFileAsync(GetFileParameters& parameters, CancelToken token) = 0;
    /// False when nothing is stored for the key.
    virtual Task<bool> ProcessFile(std::string key, PreprocessDelegate preprocess, CancelToken token) = 0;
    virtual Task<FileState> GetFileState(std::string key, CancelToken token) = 0;
    virtual Task<std::vector<std::string>> ListFilesAsync(std::string directory, CancelToken token) = 0;  // keys
    virtual Task<> DeleteCache() = 0;
    /// For whoever could not read a stored file. It is fetched anew, but only in the next run: a file that is bad on
    /// the server would otherwise be downloaded over and over.
    virtual void ReportDamaged(const std::string&) {}

protected:
    ~IFileClient() = default;

    /// Keys come from remote records. One that would lead out of the client's base is logged and refused.
    static bool AcceptKey(const std::string& key);
    static Task<> PreprocessInPlace(std::string path, PreprocessDelegate preprocess, CancelToken token);
};
