#pragma once
#include "game/services/ads/drivers/AdDriver.h"
#include "game/services/ads/units/IBannerAd.h"

/// A driver whose banner stays hidden until the game shows it, and goes when the unit is disabled.
class BannerAdDriver : public AdDriver<IBannerAd>, public Tracked {
public:
    Event<> AdOpened, AdClosed;

    bool Show() override;
    void Hide() override;
    bool IsVisible() const override { return isVisible; }
    int SizeInPixels() const override { return sizeInPixels; }

protected:
    int sizeInPixels = 0;

    BannerAdDriver(std::shared_ptr<IAdNetwork> sdk, std::string name, int placementId = 0);
    void LoadedHidden();  // for networks that may show a banner as soon as it has loaded
    virtual void ReportNotReady() const { Log::Warning("Banner ad not yet ready!"); }

private:
    bool isVisible = false;

    void HideWhenDisabled(bool isEnabled);
};
