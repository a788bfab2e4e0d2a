#include "game/promotion/placements/CrossPromoVerticalBannerHandlerBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "game/promotion/banners/VerticalBannerSystem.h"
#include "game/promotion/blueprints/BlueprintProvider.h"
#include "game/promotion/client/FileClientCore.h"
#include "game/promotion/events/CrossPromoCoreBehaviour.h"
#include "game/promotion/events/ScriptableCrossPromoEvents.h"
#include "game/promotion/gates/ParentalViewLoader.h"
#include "game/promotion/screens/PromotionScreen.h"
#include "game/promotion/screens/PromotionScreenSystem.h"
#include "game/runtime/backkey/BackButtonInvokeEvent.h"

void CrossPromoVerticalBannerHandlerBehaviour::Wake() {
    const PromotionServices services{_crossPromoCoreBehaviour, _crossPromoEvents, _fileClientCore,
                                     _parentalViewLoader->System()};
    auto screens =
        std::make_unique<PromotionScreenSystem<PromotionScreen>>(services, _promotionScreenBlueprintProvider);
    screens->Loaded.Add(this, &CrossPromoVerticalBannerHandlerBehaviour::ScreenLoaded);
    _promotionScreen = std::move(screens);
    bannerSystem = std::make_unique<VerticalBannerSystem>(services, *_promotionScreen, _bannerBlueprintProvider);
    FollowCounters();
}

void CrossPromoVerticalBannerHandlerBehaviour::OnDestroyed() {
    BannerHandlerBehaviour::OnDestroyed();
    _promotionScreen.reset();
}

void CrossPromoVerticalBannerHandlerBehaviour::ScreenLoaded(PromotionScreen* screen) {
    screen->Owner().Add<BackButtonInvokeEvent>().OnBack.Add(screen, &PromotionScreen::Close);
}

void CrossPromoVerticalBannerHandlerBehaviour::Describe(TypeBuilder<CrossPromoVerticalBannerHandlerBehaviour>& type) {
    type.Name("Game", "CrossPromoVerticalBannerHandlerBehaviour");
    type.Base<BannerHandlerBehaviour>();
    type.NeverSaved();
    type.Field("_fileClientCore", &CrossPromoVerticalBannerHandlerBehaviour::_fileClientCore);
    type.Field("_crossPromoCoreBehaviour", &CrossPromoVerticalBannerHandlerBehaviour::_crossPromoCoreBehaviour);
    type.Field("_crossPromoEvents", &CrossPromoVerticalBannerHandlerBehaviour::_crossPromoEvents);
    type.Field("_parentalViewLoader", &CrossPromoVerticalBannerHandlerBehaviour::_parentalViewLoader);
    type.Field("_promotionScreenBlueprintProvider",
               &CrossPromoVerticalBannerHandlerBehaviour::_promotionScreenBlueprintProvider);
    type.Field("_bannerBlueprintProvider", &CrossPromoVerticalBannerHandlerBehaviour::_bannerBlueprintProvider);
}
template struct Registered<CrossPromoVerticalBannerHandlerBehaviour>;
