#include <stdexcept>
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/device/IAssetDelivery.h"
#include "engine/device/Json.h"
#include "engine/device/Services.h"
#include "game/runtime/PADResourceLoaderProvider.h"
#include "game/runtime/ResourceBundle.h"
#include "game/runtime/ResourceLoader.h"
#include "game/runtime/StreamingAssetsResourceLoaderProvider.h"

namespace {
// Why there is none has been told as an error.
std::shared_ptr<IResourceLoader> LoaderOver(std::shared_ptr<ResourceBundle> bundle) {
    if (bundle) return std::make_shared<ResourceLoader>(std::move(bundle));
    Log::Info("Null asset bundle!");
    return nullptr;
}
}

Task<std::shared_ptr<IResourceLoader>> PADResourceLoaderProvider::GetResourceLoaderAsync() {
    Task<std::shared_ptr<ResourceBundle>> load = LoadRuntimeResourcesFromRemoteAsync();
    std::shared_ptr<ResourceBundle> bundle = co_await load;
    co_return LoaderOver(bundle);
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
        Log::Error("Failed to start load asset bundle from PlayAssetDelivery: " + TextOf(std::current_exception()), this);
        co_return nullptr;
    }
}

Task<std::shared_ptr<IResourceLoader>> StreamingAssetsResourceLoaderProvider::GetResourceLoaderAsync() {
    Task<std::shared_ptr<ResourceBundle>> load = LoadBundleFromResourcesSettingsAsync();
    std::shared_ptr<ResourceBundle> bundle = co_await load;
    co_return LoaderOver(bundle);
}

bool StreamingAssetsResourceLoaderProvider::HasCopy(const std::string& target) const {
    BundleInfo info;
    return Files::FileExists(target) && TryGetBundleInfo(info) && info.FileHash == BundleHash;
}

// The info file vouches for the copy, so it is away while there is none. A copy that cannot be loaded is made anew.
Task<std::shared_ptr<ResourceBundle>> StreamingAssetsResourceLoaderProvider::LoadBundleFromResourcesSettingsAsync() {
    std::string shipped = Files::Join(BundleDirectory, BundleFileName), source = Files::FindContent(shipped);
    if (source.empty()) source = shipped;      // named in the log
    std::string target = Files::Join(Files::Cache(), BundleFileName);
    if (HasCopy(target)) {
        try {
            Task<std::shared_ptr<ResourceBundle>> load = ResourceBundle::LoadAsync(target);
            co_return co_await load;
        } catch (...) {
            Log::Warning(TextOf(std::current_exception()), this);
        }
    }
    Log::Info("RecompressAssetBundleAsync " + source + " to " + target + " with hash " + BundleHash, this);
    try {
        Files::DeleteFile(GetBundleInfoFile());
        Task<> recompress = ResourceBundle::RecompressAsync(source, target);
        co_await recompress;
    } catch (...) {
        Log::Error("Failed to recompress asset bundle " + TextOf(std::current_exception()), this);
        co_return nullptr;
    }
    Log::Try([&] { SaveBundleInfo({BundleHash}); }, this);      // without it the next start makes the copy again
    try {
        Task<std::shared_ptr<ResourceBundle>> load = ResourceBundle::LoadAsync(target);
        co_return co_await load;
    } catch (...) {
        Log::Error("Failed to start load asset bundle " + TextOf(std::current_exception()), this);
        co_return nullptr;
    }
}

std::string StreamingAssetsResourceLoaderProvider::GetBundleInfoFile() { return Files::Join(Files::Cache(), "ResourceLoaderProvider.json"); }

bool StreamingAssetsResourceLoaderProvider::TryGetBundleInfo(BundleInfo& info) {
    if (!Files::FileExists(GetBundleInfoFile())) return false;
    try {
        info = Json::Read<BundleInfo>(Files::ReadText(GetBundleInfoFile()));
        return true;
    } catch (...) {
        Log::Error(GetBundleInfoFile() + ": " + TextOf(std::current_exception()));
        return false;
    }
}

void StreamingAssetsResourceLoaderProvider::SaveBundleInfo(const BundleInfo& info) { Files::Replace(GetBundleInfoFile(), Json::Write(info)); }

void PADResourceLoaderProvider::Describe(TypeBuilder<PADResourceLoaderProvider>& type) {
    type.Name("Game", "Zandrel.Core.PADResourceLoaderProvider");
    type.Base<Asset, IResourceLoaderProvider>();
    type.Field("BundleFileName", &PADResourceLoaderProvider::BundleFileName);
}
template struct Registered<PADResourceLoaderProvider>;

void StreamingAssetsResourceLoaderProvider::BundleInfo::Describe(TypeBuilder<BundleInfo>& type) {
    type.Name("Game", "Zandrel.Core.StreamingAssetsResourceLoaderProvider+BundleInfo");
    type.Field("FileHash", &BundleInfo::FileHash);
}
template struct Registered<StreamingAssetsResourceLoaderProvider::BundleInfo>;

void StreamingAssetsResourceLoaderProvider::Describe(TypeBuilder<StreamingAssetsResourceLoaderProvider>& type) {
    using Self = StreamingAssetsResourceLoaderProvider;
    type.Name("Game", "Zandrel.Core.StreamingAssetsResourceLoaderProvider");
    type.Base<Asset, IResourceLoaderProvider>();
    type.Field("BundleFileName", &Self::BundleFileName);
    type.Field("BundleDirectory", &Self::BundleDirectory);
    type.Field("BundleHash", &Self::BundleHash);
}
template struct Registered<StreamingAssetsResourceLoaderProvider>;
