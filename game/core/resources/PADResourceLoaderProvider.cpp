#include "game/core/resources/PADResourceLoaderProvider.h"
#include <stdexcept>
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/services/IAssetDelivery.h"
#include "engine/device/services/Services.h"
#include "game/core/resources/ResourceBundle.h"
#include "game/core/resources/ResourceLoader.h"

Task<std::shared_ptr<IResourceLoader>> PADResourceLoaderProvider::GetResourceLoaderAsync() {
    Task<std::shared_ptr<ResourceBundle>> load = LoadRuntimeResourcesFromRemoteAsync();
    std::shared_ptr<ResourceBundle> bundle = co_await load;
    co_return ResourceLoader::Over(bundle);
}

Task<std::shared_ptr<ResourceBundle>> PADResourceLoaderProvider::LoadRuntimeResourcesFromRemoteAsync() {
    try {
        Task<std::string> request = Services::AssetDelivery().Request(BundleFileName);
        std::string path = co_await request;
        if (path.empty()) throw std::runtime_error("there is no " + BundleFileName);
        Task<std::shared_ptr<ResourceBundle>> load = ResourceBundle::LoadAsync(path);
        std::shared_ptr<ResourceBundle> bundle = co_await load;
        Log::Info("PADResourceLoaderProvider loaded " + path, this);
        co_return bundle;
    } catch (...) {
        Log::Error("Failed to start load asset bundle from PlayAssetDelivery: " + TextOf(std::current_exception()),
                   this);
        co_return nullptr;
    }
}

void PADResourceLoaderProvider::Describe(TypeBuilder<PADResourceLoaderProvider>& type) {
    type.Name("Game", "Zandrel.Core.PADResourceLoaderProvider");
    type.Base<Asset, IResourceLoaderProvider>();
    type.Field("BundleFileName", &PADResourceLoaderProvider::BundleFileName);
}
template struct Registered<PADResourceLoaderProvider>;
