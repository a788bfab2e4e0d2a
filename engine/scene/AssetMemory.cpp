#include "engine/scene/AssetMemory.h"
#include <algorithm>
#include <malloc.h>
#include <mutex>
#include <unordered_set>
#include <utility>
#include "engine/device/App.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Reloadable.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/UsedAssets.h"
#include "engine/scene/tasks/Workers.h"

namespace engine {

namespace {

struct MadeAsset {
    Ref<Asset> asset;
    bool waitsForScene = false, isDue = false;
};

std::vector<MadeAsset> madeAssets;
std::vector<Ref<SceneObject>> nearTrees, farTrees;
bool isTidyingAsked = false;

std::vector<SceneObject*> RootsOfAllScenes() {
    std::vector<SceneObject*> roots;
    std::vector<Scene*> scenes = Scenes::Loaded();
    scenes.push_back(&Scenes::Lasting());
    for (Scene* scene : scenes)
        for (SceneObject* root : scene->Roots()) roots.push_back(root);
    return roots;
}

void DestroyUnusedMadeAssets() {
    std::erase_if(madeAssets, [](const MadeAsset& made) { return !made.asset; });
    if (std::ranges::none_of(madeAssets, &MadeAsset::isDue)) return;
    UsedAssets used;
    for (SceneObject* root : RootsOfAllScenes()) used.AddTree(*root);
    for (Object* asset : Assets::Loaded()) used.Add(asset);
    for (const MadeAsset& made : madeAssets)
        if (!made.isDue) used.Add(made.asset);
    for (MadeAsset& made : madeAssets) {
        if (!used.Has(*made.asset)) DestroyNow(made.asset);
        made.isDue = !made.waitsForScene;
    }
}

void UnloadAndReadAhead() {
    UsedAssets used;
    for (const Ref<SceneObject>& tree : nearTrees)
        if (tree) used.AddTree(*tree);
    const std::vector<Reloadable*> soon = used.reloadables;

    used.followsBlueprints = false;  // managers know the blueprints of all rooms
    for (auto* trees : {&nearTrees, &farTrees})
        for (const Ref<SceneObject>& tree : *trees) used.skipped.insert(tree.Get());
    for (SceneObject* root : RootsOfAllScenes()) used.AddTree(*root);

    const std::unordered_set<Reloadable*> kept(used.reloadables.begin(), used.reloadables.end());
    for (Reloadable* asset : Reloadable::All())
        if (!std::exchange(asset->wasUsed, false) && !kept.contains(asset)) asset->UnloadData();
    if (!App::isWatched) return;
    for (Reloadable* asset : soon) asset->ReadAhead();
}

/// Or the C library keeps what was freed between blocks still in use. One thread at a time: under the address sanitizer
/// this is the first that the C library's own allocator hears of, and while one thread sets it up, another one crashes.
void GiveBackFreedMemory() {
    static std::mutex lock;
    std::lock_guard guard(lock);
    malloc_trim(0);
}

}

void AssetMemory::Focus(std::vector<Ref<SceneObject>> near, std::vector<Ref<SceneObject>> far) {
    nearTrees = std::move(near);
    farTrees = std::move(far);
    UnloadUnused();
}

void AssetMemory::UnloadUnused() { isTidyingAsked = true; }

void AssetMemory::DestroyWhenUnused(Asset& asset) { madeAssets.push_back({.asset = &asset, .isDue = true}); }

void AssetMemory::DestroyWithScene(Asset& asset) { madeAssets.push_back({.asset = &asset, .waitsForScene = true}); }

void AssetMemory::SceneReplaced() {
    for (MadeAsset& made : madeAssets) made.isDue = true;
    for (Reloadable* asset : Reloadable::All()) asset->wasUsed = false;
    UnloadUnused();
}

void AssetMemory::TidyIfAsked() {
    if (!std::exchange(isTidyingAsked, false)) return;
    DestroyUnusedMadeAssets();
    UnloadAndReadAhead();
    Workers::Run(GiveBackFreedMemory);
}

}
