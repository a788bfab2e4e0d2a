#include "game/saving/folder/ResourceContainerProvider.h"
#include <filesystem>
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Assets.h"
#include "game/serialization/assets/ResourcesContainer.h"

bool ResourceContainerProvider::TryGetPathInResources(const std::string& containerPath, std::string& pathInResources) {
    const bool isThere = containerPath.find("/Resources/") != containerPath.npos;
    pathInResources = isThere ? std::filesystem::path(containerPath).stem().string() : "";
    return isThere;
}

Ref<ResourcesContainer> ResourceContainerProvider::GetAsset() const {
    std::string name;
    if (!TryGetPathInResources(AssetPath, name)) throw std::invalid_argument(AssetPath + " is invalid!");
    auto container = Assets::Load<ResourcesContainer>(name);
    if (!container) Log::Error("Asset is null!", this);
    return container;
}

void ResourceContainerProvider::Describe(TypeBuilder<ResourceContainerProvider>& type) {
    type.Name("Game", "Zandrel.Core.ResourceContainerProvider");
    type.Base<Asset>();
    type.Field("AssetPath", &ResourceContainerProvider::AssetPath);
}
template struct Registered<ResourceContainerProvider>;
