#include "game/services/ads/drivers/BannerAdDriver.h"

BannerAdDriver::BannerAdDriver(std::shared_ptr<IAdNetwork> sdk, AdKind adKind, std::string name)
    : AdDriver(std::move(sdk), adKind, std::move(name)) {
    EnabledStateChanged.Add(this, &BannerAdDriver::HideWhenDisabled);
}

bool BannerAdDriver::Show() {
    if (!CanBeDisplayed()) {
        Log::Warning("Banner ad not yet ready!");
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

void BannerAdDriver::LoadedHidden() {
    isVisible = false;
    Become(AdLoadState::Loaded, "AdReady");
    network->Hide(kind);
}
