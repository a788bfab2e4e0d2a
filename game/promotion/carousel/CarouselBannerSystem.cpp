#include "game/promotion/carousel/CarouselBannerSystem.h"
#include "game/promotion/carousel/CarouselScreenSystem.h"

CarouselBannerSystem::CarouselBannerSystem(const PromotionServices& services,
                                           CarouselScreenSystem& carouselScreenSystem,
                                           Ref<BlueprintProvider> blueprintProvider)
    : BannerSystem(services, blueprintProvider), _carouselScreenSystem(&carouselScreenSystem) {}

void CarouselBannerSystem::InstanceCreated(CarouselBanner& banner) {
    banner.ClickedGame.Add(this, &CarouselBannerSystem::OpenScreen);
}

void CarouselBannerSystem::OpenScreen(GamesGroup::Pointer group, const ResolvedGameInfo& game, const Customizer&) {
    if (_carouselScreenSystem->IsVisible()) return;
    _carouselScreenSystem->SetConfigForScreen(std::move(group), game.Info, Screen()->ShownGames());
    _carouselScreenSystem->ShowAsync();
}
