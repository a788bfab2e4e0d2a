#pragma once
#include <string>
#include "engine/scene/Asset.h"
#include "game/core/resources/IResourceLoader.h"

class ResourceBundle;

/// Takes the pack that ships with the app and keeps an unpacked copy in the cache, made anew for each
/// `BundleHash`.
class StreamingAssetsResourceLoaderProvider : public Asset, public IResourceLoaderProvider {
public:
    struct BundleInfo {
        std::string FileHash;

        static void Describe(TypeBuilder<BundleInfo>& type);
    };

    std::string BundleFileName = "bundlefile";
    std::string BundleDirectory = "RuntimeResources";
    std::string BundleHash;

    Task<std::shared_ptr<IResourceLoader>> GetResourceLoaderAsync() override;

    static std::string GetBundleInfoFile();
    static bool TryGetBundleInfo(BundleInfo& info);
    static void SaveBundleInfo(const BundleInfo& info);

private:
    Task<std::shared_ptr<ResourceBundle>> LoadBundleFromResourcesSettingsAsync();
    bool HasCopy(const std::string& target) const;

    static void Describe(TypeBuilder<StreamingAssetsResourceLoaderProvider>& type);
    friend TypeAccess;
};
