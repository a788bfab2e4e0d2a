#pragma once
#include <memory>
#include <optional>
#include "engine/scene/Asset.h"
#include "game/promotion/client/IFileClient.h"

class AssetBundle;

/// Where a blueprint is looked for: in a bundle of the content service first, then in the game's own content.
struct EntryData {
    std::string BundleFileKey = "Assets/bundle/platform/bundle";  // empty: there is no bundle
    std::string NameInBundle = "ExampleName";
    std::string ResourcesKey = "ExampleName";

    static void Describe(TypeBuilder<EntryData>& type);
};

struct PlatformEntryData : EntryData {
    std::string Platform;  // as `Device::platform`

    static void Describe(TypeBuilder<PlatformEntryData>& type);
};

/// Gets the blueprint of one promotion view. All who ask share one load, until somebody unloads it.
class BlueprintProvider : public Asset {
public:
    std::vector<PlatformEntryData> _platformSetup;
    EntryData _fallbackSetup;
    bool _decompressBundle = true;  // a downloaded bundle is cached unpacked, to load faster

    const EntryData& GetData(const std::string& platform) const;

    /// None when there is no blueprint; the next call then tries again, as it does after a cancelled load.
    /// A load that failed is handed out until `Unload`. The first caller's token counts for all.
    Task<Ref<SceneObject>> LoadBlueprintAsync(Ref<IFileClient> fileClient, CancelToken cancellationToken);
    bool LoadedFromBundle() const { return source && source->_bundle; }
    std::string BundleLoadLocation() const { return LoadedFromBundle() ? source->location : ""; }
    /// Forgets the load at once. Its bundle goes, with its pictures, as soon as the load has ended.
    void Unload();

    /// Only brings the bundle into the client's cache; false when it is not to be had.
    Task<bool> FetchRequiredDependenciesAsync(Ref<IFileClient> fileClient, CancelToken cancellationToken);
    static Task<std::string> Decompress(std::string file, CancelToken cancellationToken);

private:
    /// Each load has its own, so that releasing an old load never touches the bundle of a newer one.
    struct Source {
        std::shared_ptr<AssetBundle> _bundle;
        std::string location;
    };

    std::optional<Task<Ref<SceneObject>>> _task;
    std::shared_ptr<Source> source;

    GetFileParameters BundleRequest() const;
    Task<Ref<SceneObject>> Load(Ref<IFileClient> fileClient, std::shared_ptr<Source> into, CancelToken token);
    Task<Ref<SceneObject>> LoadFromBundle(Ref<IFileClient> fileClient, std::shared_ptr<Source> into, CancelToken token);

    static void Describe(TypeBuilder<BlueprintProvider>& type);
    friend TypeAccess;
};
