#pragma once
#include <optional>
#include <string>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "game/services/ads/config/LoadAdsConfig.h"

class FeatureDataProvider;

/// Lets the server switch the banners of two networks off, or choose their size. It writes into the networks'
/// configuration, which counts only if it is done before they are installed: it belongs in the boot scene.
class BannerServerHandler : public Component {
public:
    struct BannerState {
        std::string network;  // not read
        bool bannerEnabled = false;
        bool adaptive_AdaptiveBanners = false, mediation_LargeBanners = false, mediation_SmartBanners = false;

        static void Describe(TypeBuilder<BannerState>& type);
    };

    static constexpr const char* MediationResourcesConfigName = "MediationAdsConfiguration";
    static constexpr const char* DirectResourcesConfigName = "DirectAdsConfiguration";

    std::string projectName;

    bool IsReady() const { return !_setupTask || _setupTask->IsDone(); }
    Task<> SetupBannersAsync();
    Task<std::optional<BannerState>> GetBannerStateFromServer(std::string featureName);
    template <class T> static Task<Ref<T>> LoadAsync(std::string name) { return LoadAdsConfig<T>(name, "T"); }

protected:
    void Start() override { _setupTask = SetupBannersAsync(); }

private:
    Ref<FeatureDataProvider> _dataProvider;
    CancelSource getDataTokenSource;
    std::optional<Task<>> _setupTask;

    static void Describe(TypeBuilder<BannerServerHandler>& type);
    friend TypeAccess;
};
