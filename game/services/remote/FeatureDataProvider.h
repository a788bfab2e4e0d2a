#pragma once
#include <optional>
#include <string>
#include "engine/core/Storage.h"
#include "engine/scene/Asset.h"
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class ScriptableFileClient;

/// Finds the small documents that switch features on the maker's server: one for each app, or one for all.
class FeatureDataProvider : public Asset {
public:
    Ref<ScriptableFileClient> developmentFileClient;
    Ref<ScriptableFileClient> releaseFileClient;

    static Ref<FeatureDataProvider> Instance();
    static std::string SetupDownloadPath(const std::string& folderName, const std::string& projectName);

    // Nothing when the document cannot be had; logged unless only the network is missing.
    template <class T>
    Task<std::optional<T>> GetFeatureDataIndividual(std::string folderName, std::string projectName,
                                                    std::string featureName, CancelToken cancellationToken) {
        T data{};
        Task<bool> read = Read(SetupDownloadPath(folderName, projectName), false, featureName, &data, &StorageOf<T>(),
                               cancellationToken);
        if (co_await read) co_return data;
        co_return std::nullopt;
    }
    template <class T>
    Task<std::optional<T>> GetFeatureDataGeneral(std::string folderName, std::string projectName,
                                                 std::string featureName, CancelToken cancellationToken) {
        T data{};
        Task<bool> read = Read(SetupDownloadPath(folderName, projectName), true, featureName, &data, &StorageOf<T>(),
                               cancellationToken);
        if (co_await read) co_return data;
        co_return std::nullopt;
    }

private:
    Task<bool> Read(std::string path, bool general, std::string featureName, void* data, const Storage* storage,
                    CancelToken cancellationToken);

    static void Describe(TypeBuilder<FeatureDataProvider>& type);
    friend TypeAccess;
};
