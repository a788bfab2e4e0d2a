#pragma once
#include "game/promotion/banners/BannerSystem.h"
#include "game/promotion/carousel/CarouselBanner.h"

class CarouselScreenSystem;

/// The carousel's banner, which opens the carousel's screen at the game that was tapped.
class CarouselBannerSystem : public BannerSystem<CarouselBanner> {
public:
    CarouselBannerSystem(const PromotionServices& services, CarouselScreenSystem& carouselScreenSystem,
                         Ref<BlueprintProvider> blueprintProvider);

private:
    Ref<CarouselScreenSystem> _carouselScreenSystem;

    void InstanceCreated(CarouselBanner& banner) override;
    void OpenScreen(GamesGroup::Pointer group, const ResolvedGameInfo& game, const Customizer& customizer);
};
