#include "game/core/resources/ResourceLoader.h"
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "game/core/resources/ResourceBundle.h"
#include "game/core/resources/RuntimeResourceIdentifier.h"

ResourceLoader::ResourceLoader(std::shared_ptr<ResourceBundle> bundle) : _bundle(std::move(bundle)) {
    if (!_bundle) throw std::invalid_argument("bundle");
}

Ref<Object> ResourceLoader::Load(const RuntimeResourceIdentifier& identifier) {
    if (!identifier.HaveData()) return nullptr;
    if (!_bundle) {
        Log::Error("Load failed because bundle is null!");
        return nullptr;
    }
    const std::string& name = identifier.ResourceUniqueIdentifier;
    const Type* type = identifier.ResourceType();
    std::string reason;
    try {
        if (Ref<Object> object = type ? _bundle->Load(name, *type) : nullptr) return object;
    } catch (const std::exception& error) {
        reason = std::string(": ") + error.what();
    }
    Log::Error("Failed to load asset with unique id " + name + " and type " + (type ? std::string(type->Name()) : "") +
               reason);
    return nullptr;
}

void ResourceLoader::Unload(const RuntimeResourceIdentifier&) {
    if (!_bundle) Log::Error("Unload failed because bundle was null!");
}

std::shared_ptr<IResourceLoader> ResourceLoader::Over(std::shared_ptr<ResourceBundle> bundle) {
    if (bundle) return std::make_shared<ResourceLoader>(std::move(bundle));
    Log::Error("Null asset bundle!");
    return nullptr;
}
