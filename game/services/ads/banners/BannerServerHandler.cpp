#include "game/services/ads/banners/BannerServerHandler.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/services/ads/config/DirectAdsConfig.h"
#include "game/services/ads/config/MediationAdsConfig.h"
#include "game/services/remote/FeatureDataProvider.h"

static void SetUpMediationBanner(MediationAdsConfig& config, const BannerServerHandler::BannerState& state) {
    using enum BannerSizes;
    config.SetEnableBanner(state.bannerEnabled);
    config.SetShouldUseAdaptiveBanner(state.adaptive_AdaptiveBanners);
    config.SetBannerSize(state.mediation_SmartBanners ? SMART : state.mediation_LargeBanners ? LARGE : BANNER);
    Log::Info(std::string("Mediation banner enabled: ") + (state.bannerEnabled ? "True" : "False"));
    Log::Info(std::string("Mediation banner adaptive: ") + (state.adaptive_AdaptiveBanners ? "True" : "False"));
    Log::Info(std::string("Mediation banner size: ") + NameOf(config.BannerSize()));
}

Task<> BannerServerHandler::SetupBannersAsync() {
    try {
        auto download = GetBannerStateFromServer("MediationBannerState_Version2");
        std::optional<BannerState> state = co_await download;
        if (state) {
            const auto loading = LoadAsync<MediationAdsConfig>(MediationResourcesConfigName);
            const Ref<MediationAdsConfig> config = co_await loading;
            SetUpMediationBanner(*config, *state);
        }

        download = GetBannerStateFromServer("DirectBannerState");
        state = co_await download;
        if (state) {
            const auto loading = LoadAsync<DirectAdsConfig>(DirectResourcesConfigName);
            const Ref<DirectAdsConfig> config = co_await loading;
            config->SetEnableBanner(state->bannerEnabled);
            Log::Info(std::string("Direct banner enabled: ") + (state->bannerEnabled ? "True" : "False"));
        }
    } catch (...) {
        Log::Exception(std::current_exception());
        throw;
    }
}

Task<std::optional<BannerServerHandler::BannerState>>
BannerServerHandler::GetBannerStateFromServer(std::string featureName) {
    getDataTokenSource.Cancel();
    getDataTokenSource = CancelSource();
    const auto download = _dataProvider->GetFeatureDataIndividual<BannerState>("FeatureManager", projectName,
                                                                               featureName, getDataTokenSource.Token());
    const std::optional<BannerState> state = co_await download;
    Log::Info(featureName + (state ? " found on the server, everything will be set!"
                                   : " does not exist on the server, the config remains as default!"));
    co_return state;
}

void BannerServerHandler::BannerState::Describe(TypeBuilder<BannerState>& type) {
    type.Name("Game", "BannerServerHandler+BannerState");
    type.Field("network", &BannerState::network);
    type.Field("bannerEnabled", &BannerState::bannerEnabled);
    type.Field("adaptive_AdaptiveBanners", &BannerState::adaptive_AdaptiveBanners);
    type.Field("mediation_LargeBanners", &BannerState::mediation_LargeBanners);
    type.Field("mediation_SmartBanners", &BannerState::mediation_SmartBanners);
}
template struct Registered<BannerServerHandler::BannerState>;

void BannerServerHandler::Describe(TypeBuilder<BannerServerHandler>& type) {
    type.Name("Game", "BannerServerHandler");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_dataProvider", &BannerServerHandler::_dataProvider);
    type.Field("projectName", &BannerServerHandler::projectName);
    type.Method("IsReady", &BannerServerHandler::IsReady);
}
template struct Registered<BannerServerHandler>;
