#include "game/promotion/placements/CrossPromoCornerBannerHandlerBehaviour.h"
#include "engine/core/TypeBuilder.h"
#include "game/promotion/banners/BannerSystem.h"
#include "game/promotion/banners/CornerBanner.h"
#include "game/promotion/blueprints/BlueprintVariantsScriptable.h"
#include "game/promotion/client/FileClientCore.h"
#include "game/promotion/events/CrossPromoCoreBehaviour.h"
#include "game/promotion/events/ScriptableCrossPromoEvents.h"
#include "game/promotion/gates/ParentalViewLoader.h"

void CrossPromoCornerBannerHandlerBehaviour::Wake() {
    const PromotionServices services{_crossPromoCoreBehaviour, _crossPromoEvents, _fileClientCore,
                                     _parentalViewLoader->System()};
    bannerSystem = std::make_unique<BannerSystem<CornerBanner>>(services, _blueprintVariants->DefaultCornerBanner());
    _loader.emplace(*bannerSystem, _blueprintVariants, _cornerVariantPropertyKey);
    FollowCounters();
}

void CrossPromoCornerBannerHandlerBehaviour::OnDestroyed() {
    _loader.reset();
    BannerHandlerBehaviour::OnDestroyed();
}

void CrossPromoCornerBannerHandlerBehaviour::Describe(TypeBuilder<CrossPromoCornerBannerHandlerBehaviour>& type) {
    type.Name("Game", "CrossPromoCornerBannerHandlerBehaviour");
    type.Base<BannerHandlerBehaviour>();
    type.NeverSaved();
    type.Field("_fileClientCore", &CrossPromoCornerBannerHandlerBehaviour::_fileClientCore);
    type.Field("_crossPromoCoreBehaviour", &CrossPromoCornerBannerHandlerBehaviour::_crossPromoCoreBehaviour);
    type.Field("_crossPromoEvents", &CrossPromoCornerBannerHandlerBehaviour::_crossPromoEvents);
    type.Field("_blueprintVariants", &CrossPromoCornerBannerHandlerBehaviour::_blueprintVariants);
    type.Field("_cornerVariantPropertyKey", &CrossPromoCornerBannerHandlerBehaviour::_cornerVariantPropertyKey);
    type.Field("_parentalViewLoader", &CrossPromoCornerBannerHandlerBehaviour::_parentalViewLoader);
}
template struct Registered<CrossPromoCornerBannerHandlerBehaviour>;
