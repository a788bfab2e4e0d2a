#include "game/services/remote/FeatureDataProvider.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/scene/Assets.h"
#include "game/promotion/client/FileClientExtensions.h"
#include "game/promotion/client/ScriptableFileClient.h"

Ref<FeatureDataProvider> FeatureDataProvider::Instance() {
    static Ref<FeatureDataProvider> instance;
    if (!instance) instance = Assets::Load<FeatureDataProvider>("FeatureDataProvider");
    return instance;
}

std::string FeatureDataProvider::SetupDownloadPath(const std::string& folderName, const std::string& projectName) {
    return folderName + "/" + projectName + "/Google/";
}

Task<bool> FeatureDataProvider::Read(std::string path, bool general, std::string featureName, void* data,
                                     const Storage* storage, CancelToken cancellationToken) {
    std::string key = path + (general ? "General" : Device::Current().app) +
                      (App::isDevelopment ? "/dev_" : "/release_") + featureName + ".json";
    try {
        Ref<IFileClient> client = App::isDevelopment ? developmentFileClient : releaseFileClient;
        Task<bool> read = FileClientExtensions::ReadJsonAsync(client, key, cancellationToken, data, storage);
        co_return co_await read;
    } catch (const InternetNotReachableException&) {
        co_return false;
    } catch (...) {
        Log::Error(key + ": " + TextOf(std::current_exception()), this);
        co_return false;
    }
}

void FeatureDataProvider::Describe(TypeBuilder<FeatureDataProvider>& type) {
    type.Name("Game", "FeatureDataProvider");
    type.Base<Asset>();
    type.Field("developmentFileClient", &FeatureDataProvider::developmentFileClient);
    type.Field("releaseFileClient", &FeatureDataProvider::releaseFileClient);
}
template struct Registered<FeatureDataProvider>;
