#pragma once
#include <stdexcept>
#include "engine/core/Type.h"
#include "engine/core/TypeOf.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Assets.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

/// The one instance of a network's configuration; none when the asset of that name is of another class. Fails when
/// the content has no such asset, calling it `what`.
template <class Config>
Task<Ref<Config>> LoadAdsConfig(std::string name = Config::ResourcesConfigName,
                                std::string what = TypeOf<Config>().cppName) {
    co_await NextFrame();
    Ref<Asset> asset = Assets::Load<Asset>(name);
    if (!asset)
        throw std::runtime_error("Failed to load " + what + " make sure its in resources with name " + name + " !");
    co_return As<Config>(asset);
}
