#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Task.h"
#include "game/core/Engine.h"

class ScriptableAdNetworks;

/// Installs the ad networks, once for the whole run, and gives every unit its priority.
class AdSystemInitializer : public Component {
public:
    Ref<ScriptableAdNetworks> interstitial, rewarded, banner;

protected:
    void Start() override;

private:
    static void Describe(TypeBuilder<AdSystemInitializer>& type);
    friend TypeAccess;
};
