#pragma once
#include <string>
#include "engine/scene/Asset.h"
#include "game/core/resources/IResourceLoader.h"

class ResourceBundle;

/// Takes the pack that the store delivers.
class PADResourceLoaderProvider : public Asset, public IResourceLoaderProvider {
public:
    std::string BundleFileName = "bundlefile";

    Task<std::shared_ptr<IResourceLoader>> GetResourceLoaderAsync() override;

private:
    Task<std::shared_ptr<ResourceBundle>> LoadRuntimeResourcesFromRemoteAsync();

    static void Describe(TypeBuilder<PADResourceLoaderProvider>& type);
    friend TypeAccess;
};
