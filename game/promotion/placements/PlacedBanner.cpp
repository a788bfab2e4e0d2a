#include "game/promotion/placements/PlacedBanner.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/promotion/banners/BaseBanner.h"

void PlacedBanner::Wake() {
    Ref<BaseBanner> banner = Owner().Get<BaseBanner>();
    banner->UseServices(PromotionServices::Find());
    if (banner->CrossPromoCore) banner->SetCanShow(true);
    else banner->SetEnabled(false);
}

void PlacedBanner::Describe(TypeBuilder<PlacedBanner>& type) {
    type.Name("Game", "PlacedBanner");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<PlacedBanner>;
