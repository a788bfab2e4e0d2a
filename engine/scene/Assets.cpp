#include "engine/scene/Assets.h"
#include <functional>
#include <map>
#include <stdexcept>
#include <vector>
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// Everything that came out of the content, by name. An entry stays when its object is gone, so that the
/// object comes back under its old id.
class AssetRegistry {
public:
    struct KindOfAsset { const Type& type; Assets::Loader load; };
    struct Entry { std::string name; const Type& type; int32_t id; };

    static std::vector<KindOfAsset>& Kinds() {
        static std::vector<KindOfAsset> kinds;
        return kinds;
    }

    Object* Load(std::string_view name, const Type& type) {
        auto [first, last] = byName.equal_range(name);
        for (auto known = first; known != last; ++known)
            if (known->second->type.Is(type)) return Load(*known->second);

        std::string key(name);
        for (const KindOfAsset& kind : Kinds()) {
            if (!kind.type.Is(type) && !type.Is(kind.type)) continue;
            if (Asset* asset = kind.load(key)) return Register(key, *asset);
        }
        return nullptr;
    }

    Object* Load(int32_t id) {
        if (Object* object = Object::Find(id)) return object;
        auto known = byId.find(id);
        return known != byId.end() ? Load(known->second) : nullptr;
    }

    const std::string* NameOf(int32_t id) const {
        auto known = byId.find(id);
        return known != byId.end() ? &known->second.name : nullptr;
    }

    static void Finish(Asset& asset) {
        try {
            asset.OnEnabled();
        } catch (...) {
            Log::Exception(std::current_exception(), &asset);
        }
    }

private:
    Object* Register(const std::string& name, Asset& asset) {
        asset.name = name;
        Entry& entry = byId.emplace(asset.Id(), Entry{name, TypeOf(asset), asset.Id()}).first->second;
        byName.emplace(name, &entry);
        Finish(asset);
        return &asset;
    }

    Object* Load(const Entry& entry) {
        if (Object* object = Object::Find(entry.id)) return object;
        for (const KindOfAsset& kind : Kinds()) {
            if (!entry.type.Is(kind.type)) continue;
            Asset* asset = kind.load(entry.name);
            if (!asset) continue;
            asset->ReturnAs(entry.id);
            asset->name = entry.name;
            Finish(*asset);
            return asset;
        }
        return nullptr;
    }

    std::map<int32_t, Entry> byId;
    std::multimap<std::string, const Entry*, std::less<>> byName;
};

namespace {
AssetRegistry& Registry() {
    static AssetRegistry registry;
    return registry;
}
}

Object* Assets::Load(std::string_view name, const Type& type) { return Registry().Load(name, type); }
Object* Assets::Load(int32_t id) { return Registry().Load(id); }
const std::string* Assets::NameOf(int32_t id) { return Registry().NameOf(id); }

bool Assets::AddLoader(const Type& type, Loader load) {
    AssetRegistry::Kinds().push_back({type, load});
    return true;
}

Asset& Assets::Create(const Type& type) {
    if (!type.Is(TypeOf<Asset>())) throw std::invalid_argument(std::string(type.Name()) + " is no asset");
    return static_cast<Asset&>(*type.Create());
}

void Assets::Finish(Asset& asset) { AssetRegistry::Finish(asset); }

}
