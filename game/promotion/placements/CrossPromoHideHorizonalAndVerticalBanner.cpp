#include "game/promotion/placements/CrossPromoHideHorizonalAndVerticalBanner.h"
#include "engine/core/TypeBuilder.h"
#include "game/core/handles/ScriptableHandle.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/promotion/placements/CrossPromoEnabler.h"

void CrossPromoHideHorizonalAndVerticalBanner::Start() {
    ZDSharing::Instance().onAfterLoad.Add(this, &CrossPromoHideHorizonalAndVerticalBanner::AfterLoad);
}

void CrossPromoHideHorizonalAndVerticalBanner::Hide(bool hidden) {
    CrossPromoEnabler::ToggleState(verticalBannerHideBehaviour, hidden, _vertical);
    CrossPromoEnabler::ToggleState(cornerbannerHideBehaviour, hidden, _corner);
}

void CrossPromoHideHorizonalAndVerticalBanner::Describe(TypeBuilder<CrossPromoHideHorizonalAndVerticalBanner>& type) {
    type.Name("Game", "CrossPromoHideHorizonalAndVerticalBanner");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("verticalBannerHideBehaviour", &CrossPromoHideHorizonalAndVerticalBanner::verticalBannerHideBehaviour);
    type.Field("cornerbannerHideBehaviour", &CrossPromoHideHorizonalAndVerticalBanner::cornerbannerHideBehaviour);
}
template struct Registered<CrossPromoHideHorizonalAndVerticalBanner>;
