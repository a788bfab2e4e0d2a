#include "engine/scene/Assets.h"
#include <algorithm>
#include <functional>
#include <map>
#include <stdexcept>
#include <vector>
#include "engine/content/ContentBuilder.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/scene/Asset.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// Everything that came out of the content, by name. An entry stays when its object is gone, so that the
/// object comes back under its old id.
class AssetRegistry {
public:
    struct KindOfAsset {
        const Type& type;
        Assets::Loader load;
        Assets::ReadingAhead readAhead;
    };

    static std::vector<KindOfAsset>& Kinds() {
        static std::vector<KindOfAsset> kinds;
        return kinds;
    }

    static AssetRegistry& Get() {
        static auto& registry = *new AssetRegistry;
        return registry;
    }

    Object* Load(const std::string& name, const Type& type) {
        auto [first, last] = byName.equal_range(name);
        for (auto known = first; known != last; ++known)
            if (Object* object = Load(known->second))
                if (Object* part = PartOf(*object, type)) return part;

        for (const KindOfAsset& kind : Kinds())
            if (kind.type.Is(type) || type.Is(kind.type))
                if (Object* object = Make({name, kind.load})) return PartOf(*object, type);

        if (!ContentFile::Exists(name)) return nullptr;
        auto file = std::find_if(
            first, last, [&](auto& known) { return !sources.at(known.second).load; });  // a picture may share its name
        Object* object = file == last ? MakeFromFile({name, nullptr}, type) : Load(file->second);
        if (!object) return nullptr;
        if (Object* part = PartOf(*object, type)) return part;
        throw std::invalid_argument(name + " is a " + std::string(TypeOf(*object).Name()) + " without " +
                                    std::string(type.Name()));
    }

    Object* Load(int32_t id) {
        if (Object* object = Object::Find(id)) return object;
        auto known = sources.find(id);
        return known != sources.end() ? Make(known->second, id) : nullptr;
    }

    std::vector<Object*> Loaded() const {
        std::vector<Object*> loaded;
        for (auto& [id, source] : sources)
            if (Object* object = Object::Find(id)) loaded.push_back(object);
        return loaded;
    }

    const std::string* NameOf(int32_t id) const {
        auto known = sources.find(id);
        return known != sources.end() ? &known->second.name : nullptr;
    }

    static void Finish(Asset& asset) {
        Log::Try([&] { asset.OnEnabled(); }, &asset);
    }

private:
    struct Source {
        std::string name;
        Assets::Loader load;
    };  // no loader: a content file

    std::map<int32_t, Source> sources;
    std::multimap<std::string, int32_t> byName;
    std::vector<std::string> beingMade;

    /// With `id` it comes back.
    Object* Make(const Source& source, int32_t id = 0) {
        if (!source.load) return MakeFromFile(source, TypeOf<Object>(), id);
        Asset* asset = source.load(source.name);
        if (!asset) return nullptr;
        Register(source, *asset, id);
        Finish(*asset);
        return asset;
    }

    /// A damaged file counts as an empty asset of the wanted type, so that its users go on.
    Object* MakeFromFile(const Source& source, const Type& wanted, int32_t id = 0) {
        struct Making {
            std::vector<std::string>& names;
            Making(std::vector<std::string>& names, const std::string& name) : names(names) { names.push_back(name); }
            ~Making() { names.pop_back(); }
        };
        if (std::ranges::count(beingMade, source.name)) throw std::invalid_argument(source.name + " needs itself");
        Making making(beingMade, source.name);
        bool wantsAsset = wanted.Is(TypeOf<Asset>());
        try {
            auto file = ContentFile::Read(source.name);
            if (wantsAsset && file->GetKind() != ContentFile::Kind::Asset) return nullptr;
            ContentBuilder builder(*file);
            if (file->GetKind() == ContentFile::Kind::Asset) {
                Asset* asset = builder.CreateAsset();
                if (!asset) return nullptr;
                Register(source, *asset, id);  // before it is filled: two assets may name each other
                builder.Fill();
                Finish(*asset);
                return asset;
            }
            if (file->GetKind() == ContentFile::Kind::Scene) throw std::invalid_argument(source.name + " is a scene");
            auto& roots = builder.Create();
            if (roots.empty()) return nullptr;
            SceneObject* root = roots.front();
            Remember(source, root->Id());
            builder.Fill();
            return root;
        } catch (const std::exception& error) {
            Log::Error(error.what());
            if (!wantsAsset || !wanted.create) return nullptr;
            Asset& empty = Assets::Create(wanted);
            Register(source, empty, id);
            Finish(empty);
            return &empty;
        }
    }

    void Register(const Source& source, Asset& asset, int32_t id) {
        asset.name = source.name;
        if (id) asset.ReturnAs(id);
        else Remember(source, asset.Id());
    }

    void Remember(const Source& source, int32_t id) {
        sources.emplace(id, source);
        byName.emplace(source.name, id);
    }
};

Object* Assets::Load(std::string_view name, const Type& type) {
    return AssetRegistry::Get().Load(std::string(name), type);
}
Object* Assets::Load(int32_t id) { return AssetRegistry::Get().Load(id); }
const std::string* Assets::NameOf(int32_t id) { return AssetRegistry::Get().NameOf(id); }

std::vector<Object*> Assets::Loaded() { return AssetRegistry::Get().Loaded(); }

bool Assets::AddLoader(const Type& type, Loader load, ReadingAhead readAhead) {
    AssetRegistry::Kinds().push_back({type, load, readAhead});
    return true;
}

void Assets::ReadAhead(const std::string& name) {
    for (const AssetRegistry::KindOfAsset& kind : AssetRegistry::Kinds())
        if (kind.readAhead) kind.readAhead(name);
}

Asset& Assets::Create(const Type& type) {
    if (!type.Is(TypeOf<Asset>())) throw std::invalid_argument(std::string(type.Name()) + " is no asset");
    return static_cast<Asset&>(*type.Create());
}

void Assets::Finish(Asset& asset) { AssetRegistry::Finish(asset); }

}
