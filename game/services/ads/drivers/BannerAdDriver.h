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
    bool isVisible = false;

    BannerAdDriver(std::shared_ptr<IAdNetwork> sdk, AdKind adKind, std::string name);
    void LoadedHidden();

private:
    void HideWhenDisabled(bool isEnabled) {
        if (!isEnabled) Hide();
    }
};
