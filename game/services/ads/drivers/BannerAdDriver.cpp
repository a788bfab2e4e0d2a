#include "game/services/ads/drivers/BannerAdDriver.h"
#include "game/services/ads/networks/IAdNetwork.h"

BannerAdDriver::BannerAdDriver(std::shared_ptr<IAdNetwork> sdk, std::string name, int placementId)
    : AdDriver(std::move(sdk), AdKind::Banner, std::move(name), placementId) {
    EnabledStateChanged.Add(this, &BannerAdDriver::HideWhenDisabled);
}

bool BannerAdDriver::Show() {
    if (!CanBeDisplayed()) {
        ReportNotReady();
        return false;
    }
    network->Show(kind);
    isVisible = true;
    VisibleStateChanged.Raise(this, true);
    AdOpened.Raise();
    return true;
}

void BannerAdDriver::Hide() {
    if (!isVisible) return;
    network->Hide(kind);
    isVisible = false;
    VisibleStateChanged.Raise(this, false);
    AdClosed.Raise();
}

void BannerAdDriver::HideWhenDisabled(bool isEnabled) {
    if (!isEnabled) Hide();
}

void BannerAdDriver::LoadedHidden() {
    isVisible = false;
    Become(AdLoadState::Loaded, "AdReady");
    network->Hide(kind);
}
