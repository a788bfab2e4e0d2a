#pragma once
#include <optional>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/services/ads/system/AdNetworks.h"

/// The least that brings the ad system up, as an example. Its built-in settings allow only the network "mock" and so
/// switch all real ones off: it must never stand in a scene of the game.
class AdsInitializeBehaviour : public Component {
public:
    Task<std::optional<AdNetworks>> DownloadAsync();  // where an app would fetch its settings; this one has none

protected:
    void Start() override { Initialize(); }

private:
    AdNetworks _defaultSettings{{{10, "mock", true}}};

    Task<> Initialize();

    static void Describe(TypeBuilder<AdsInitializeBehaviour>& type);
    friend TypeAccess;
};
