#include "game/services/ads/interstitials/DownloadInterstitialData.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "game/services/ads/interstitials/ShowInterstitialBehaviour.h"
#include "game/services/remote/FeatureDataProvider.h"

Task<> DownloadInterstitialData::SetRoomCounter() {
    const int period = co_await DownloadInterstitialRoomCounter();
    if (_showInterstitialBehaviour) _showInterstitialBehaviour->interstitialRoomCounter = period;
}

Task<int> DownloadInterstitialData::DownloadInterstitialRoomCounter() {
    _getDataTokenSource.Cancel();
    _getDataTokenSource = CancelSource();
    const auto download = FeatureDataProvider::Instance()->GetFeatureDataIndividual<UIPopUpFakeLoadingData>(
        "FeatureManager", _projectName, _featureName, _getDataTokenSource.Token());
    const std::optional<UIPopUpFakeLoadingData> record = co_await download;
    if (!record) co_return defaultInterstitialRoomCounter;
    Log::Info("Interstitial should appear every " + std::to_string(record->roomCounter) + " room changes");
    co_return record->roomCounter;
}

void DownloadInterstitialData::UIPopUpFakeLoadingData::Describe(TypeBuilder<UIPopUpFakeLoadingData>& type) {
    type.Name("Game", "DownloadInterstitialData+UIPopUpFakeLoadingData");
    type.Field("roomCounter", &UIPopUpFakeLoadingData::roomCounter);
}
template struct Registered<DownloadInterstitialData::UIPopUpFakeLoadingData>;

void DownloadInterstitialData::Describe(TypeBuilder<DownloadInterstitialData>& type) {
    type.Name("Game", "DownloadInterstitialData");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_showInterstitialBehaviour", &DownloadInterstitialData::_showInterstitialBehaviour);
    type.Field("_projectName", &DownloadInterstitialData::_projectName);
    type.Field("_featureName", &DownloadInterstitialData::_featureName);
    type.Field("defaultInterstitialRoomCounter", &DownloadInterstitialData::defaultInterstitialRoomCounter);
}
template struct Registered<DownloadInterstitialData>;
