#pragma once
#include "game/promotion/banners/BannerSystem.h"
#include "game/promotion/banners/VerticalBanner.h"

class ScreenSystemBase;

/// The vertical banner, whose top element opens the page of all games.
class VerticalBannerSystem : public BannerSystem<VerticalBanner> {
public:
    VerticalBannerSystem(const PromotionServices& services, ScreenSystemBase& promotionScreenSystem,
                         Ref<BlueprintProvider> blueprintProvider);

private:
    Ref<ScreenSystemBase> _promotionScreenSystem;

    void InstanceCreated(VerticalBanner& banner) override;
    void ClickedOnView(VerticalBanner* sender);
};
