#include "game/promotion/banners/VerticalBannerSystem.h"
#include "game/promotion/screens/ScreenSystemBase.h"

VerticalBannerSystem::VerticalBannerSystem(const PromotionServices& services, ScreenSystemBase& promotionScreenSystem,
                                           Ref<BlueprintProvider> blueprintProvider)
    : BannerSystem(services, blueprintProvider), _promotionScreenSystem(&promotionScreenSystem) {}

void VerticalBannerSystem::InstanceCreated(VerticalBanner& banner) {
    banner.ClickedOnWebViewElement.Add(this, &VerticalBannerSystem::ClickedOnView);
}

void VerticalBannerSystem::ClickedOnView(VerticalBanner*) {
    if (!_promotionScreenSystem->IsVisible()) _promotionScreenSystem->ShowAsync();
}
