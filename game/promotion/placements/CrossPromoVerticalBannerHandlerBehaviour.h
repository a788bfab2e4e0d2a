#pragma once
#include "game/promotion/placements/BannerHandlerBehaviour.h"
#include "game/promotion/screens/ScreenSystemBase.h"

class ParentalViewLoader;
class PromotionScreen;

/// Puts the vertical banner into a scene, and the page of all games behind it.
class CrossPromoVerticalBannerHandlerBehaviour : public BannerHandlerBehaviour {
public:
    Ref<FileClientCore> _fileClientCore;
    Ref<CrossPromoCoreBehaviour> _crossPromoCoreBehaviour;
    Ref<ScriptableCrossPromoEvents> _crossPromoEvents;
    Ref<ParentalViewLoader> _parentalViewLoader;
    Ref<BlueprintProvider> _promotionScreenBlueprintProvider, _bannerBlueprintProvider;

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    std::unique_ptr<ScreenSystemBase> _promotionScreen;

    void ScreenLoaded(PromotionScreen* screen);

    static void Describe(TypeBuilder<CrossPromoVerticalBannerHandlerBehaviour>& type);
    friend TypeAccess;
};
