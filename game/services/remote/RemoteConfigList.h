#pragma once
#include <vector>
#include "engine/core/Ref.h"
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

class CustomRemoteConfig;

/// The game's remote settings, in the order in which they get their values.
class RemoteConfigList : public Asset {
public:
    std::vector<Ref<CustomRemoteConfig>> configParams;

private:
    static void Describe(TypeBuilder<RemoteConfigList>& type);
    friend TypeAccess;
};
