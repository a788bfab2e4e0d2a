#pragma once
#include <string>
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

class ResourcesContainer;

/// Tells the loading of saves where the app's own assets are listed.
class ResourceContainerProvider : public Asset {
public:
    std::string AssetPath;  // contains "/Resources/"

    Ref<ResourcesContainer> GetAsset() const;
    static bool TryGetPathInResources(const std::string& containerPath, std::string& pathInResources);

private:
    static void Describe(TypeBuilder<ResourceContainerProvider>& type);
    friend TypeAccess;
};
