#pragma once
#include "game/promotion/placements/BannerHandlerBehaviour.h"
#include "game/promotion/screens/ScreenSystemBase.h"

class CarouselBanner;
class CarouselScreen;

/// Puts the carousel's banner among a scene's buttons, and its screen behind it.
class CrossPromoCarouselHandlerBehaviour : public BannerHandlerBehaviour {
public:
    Ref<BlueprintProvider> _screenProvider, _bannerProvider;
    std::vector<Ref<ScriptableHandle>> _screenHandlesToAdd;  // held while the screen is up
    Ref<UIRectangle> _bannerParent;

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    std::unique_ptr<ScreenSystemBase> _carouselScreen;

    void BannerLoaded(CarouselBanner* banner);
    void ScreenLoaded(CarouselScreen* screen);

    static void Describe(TypeBuilder<CrossPromoCarouselHandlerBehaviour>& type);
    friend TypeAccess;
};
