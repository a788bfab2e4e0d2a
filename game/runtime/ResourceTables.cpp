#include <charconv>
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Assets.h"
#include "game/runtime/ResourceContainerProvider.h"
#include "game/runtime/ZDRuntimeResources.h"
#include "game/serialization/assets/ResourcesContainer.h"

bool ResourceContainerProvider::TryGetPathInResources(const std::string& containerPath, std::string& pathInResources) {
    constexpr std::string_view folder = "/Resources/";
    size_t found = containerPath.rfind(folder);
    pathInResources.clear();
    if (found == containerPath.npos) return false;
    std::string name = containerPath.substr(found + folder.size());
    name.erase(0, name.rfind('/') + 1);
    pathInResources = name.substr(0, name.rfind('.'));
    return true;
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

Ref<Object> ZDRuntimeResources::LoadFromID(uint32_t id, const Type& type) {
    if (entrysTable.size() != entrys.size()) {
        entrysTable.clear();
        for (const ResourceEntry& entry : entrys) {
            uint32_t number = 0;
            const char* end = entry.fileName.data() + entry.fileName.size();
            if (std::from_chars(entry.fileName.data(), end, number).ptr != end) throw std::invalid_argument("No number: " + entry.fileName);
            entrysTable.emplace(number, entry.fileName);
        }
    }
    auto entry = entrysTable.find(id);
    return entry == entrysTable.end() ? nullptr : Ref<Object>(Assets::Load(entry->second, type));
}

bool ZDRuntimeResources::Unload(Object* object) {
    Destroy(object);
    return true;
}

void ZDRuntimeResources::ResourceEntry::Describe(TypeBuilder<ResourceEntry>& type) {
    type.Name("Game", "Zandrel.Custom.ZDRuntimeResources+ResourceEntry");
    type.Field("originalFile", &ResourceEntry::originalFile);
    type.Field("currentFile", &ResourceEntry::currentFile);
    type.Field("fileName", &ResourceEntry::fileName);
}
template struct Registered<ZDRuntimeResources::ResourceEntry>;

void ZDRuntimeResources::Describe(TypeBuilder<ZDRuntimeResources>& type) {
    type.Name("Game", "Zandrel.Custom.ZDRuntimeResources");
    type.Base<Asset, IManager>();
    type.Field("entrys", &ZDRuntimeResources::entrys);
}
template struct Registered<ZDRuntimeResources>;
