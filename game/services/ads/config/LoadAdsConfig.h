#pragma once
#include <stdexcept>
#include "engine/core/Type.h"
#include "engine/core/TypeOf.h"
#include "engine/scene/Assets.h"
#include "game/core/Engine.h"

/// The one instance of a network's configuration. Throws when the content has none.
template <class Config> Ref<Config> LoadAdsConfig() {
    Ref<Config> config = Assets::Load<Config>(Config::ResourcesConfigName);
    if (!config)
        throw std::runtime_error("Failed to load " + TypeOf<Config>().cppName +
                                 " make sure its in resources with name " + Config::ResourcesConfigName + " !");
    return config;
}
