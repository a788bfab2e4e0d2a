#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class RemoteConfigHandler;
class ScriptableAdNetworks;

/// Installs the ad networks and gives every unit its priority, again whenever the remote configuration has changed
/// the lists. Every scene brings one; the networks are installed once for the whole run.
class AdSystemInitializer : public Component {
public:
    Ref<ScriptableAdNetworks> interstitial, rewarded, banner;
    Ref<RemoteConfigHandler> handler;  // optional

protected:
    void Start() override { InstallAndRank(); }

private:
    Task<> InstallAndRank();
    void Handler_OnDataSet();

    static void Describe(TypeBuilder<AdSystemInitializer>& type);
    friend TypeAccess;
};
