#include "game/core/resources/StreamingAssetsResourceLoaderProvider.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "game/core/resources/ResourceBundle.h"
#include "game/core/resources/ResourceLoader.h"

Task<std::shared_ptr<IResourceLoader>> StreamingAssetsResourceLoaderProvider::GetResourceLoaderAsync() {
    Task<std::shared_ptr<ResourceBundle>> load = LoadBundleFromResourcesSettingsAsync();
    std::shared_ptr<ResourceBundle> bundle = co_await load;
    co_return ResourceLoader::Over(bundle);
}

bool StreamingAssetsResourceLoaderProvider::HasCopy(const std::string& target) const {
    BundleInfo info;
    return Files::FileExists(target) && TryGetBundleInfo(info) && info.FileHash == BundleHash;
}

// The info file vouches for the copy, so it is away while there is none. A copy that cannot be loaded is made anew.
Task<std::shared_ptr<ResourceBundle>> StreamingAssetsResourceLoaderProvider::LoadBundleFromResourcesSettingsAsync() {
    std::string shipped = Files::Join(BundleDirectory, BundleFileName), source = Files::FindContent(shipped);
    if (source.empty()) source = shipped;  // named in the log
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
    Log::Try([&] { SaveBundleInfo({BundleHash}); }, this);  // without it the next start makes the copy again
    try {
        Task<std::shared_ptr<ResourceBundle>> load = ResourceBundle::LoadAsync(target);
        co_return co_await load;
    } catch (...) {
        Log::Error("Failed to start load asset bundle " + TextOf(std::current_exception()), this);
        co_return nullptr;
    }
}

std::string StreamingAssetsResourceLoaderProvider::GetBundleInfoFile() {
    return Files::Join(Files::Cache(), "ResourceLoaderProvider.json");
}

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

void StreamingAssetsResourceLoaderProvider::SaveBundleInfo(const BundleInfo& info) {
    Files::Replace(GetBundleInfoFile(), Json::Write(info));
}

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
