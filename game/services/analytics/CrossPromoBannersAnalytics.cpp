#include "game/services/analytics/CrossPromoBannersAnalytics.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "game/promotion/placements/CrossPromoCornerBannerHandlerBehaviour.h"
#include "game/promotion/placements/CrossPromoVerticalBannerHandlerBehaviour.h"
#include "game/services/analytics/AnalyticEventPipe.h"

void CrossPromoBannersAnalytics::Start() {
    if (auto* corner = _cornerBannerScriptable->System())
        corner->Display.Add(this, &CrossPromoBannersAnalytics::CrossPromoCornerShown);
    if (auto* vertical = _verticalBannerScriptable->System())
        vertical->Display.Add(this, &CrossPromoBannersAnalytics::CrossPromoVerticalShown);
}

std::string CrossPromoBannersAnalytics::InternetState() {
    return Device::Current().network == "none" ? "internet_is_not_working" : "internet_is_working";
}

void CrossPromoBannersAnalytics::PlayButtonPressed() {
    mainPipe->InvokeCustomEvent("crosspromo_state",
                                {{"crosspromo_corner_shown", std::exchange(crossPromoCornerDisplayed, NoReport)},
                                 {"crosspromo_vertical_shown", std::exchange(crossPromoVerticalDisplayed, NoReport)},
                                 {"internet_state", InternetState()}});
}

void CrossPromoBannersAnalytics::Describe(TypeBuilder<CrossPromoBannersAnalytics>& type) {
    type.Name("Game", "CrossPromoBannersAnalytics");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("mainPipe", &CrossPromoBannersAnalytics::mainPipe);
    type.Field("_cornerBannerScriptable", &CrossPromoBannersAnalytics::_cornerBannerScriptable);
    type.Field("_verticalBannerScriptable", &CrossPromoBannersAnalytics::_verticalBannerScriptable);
    type.Method("PlayButtonPressed", &CrossPromoBannersAnalytics::PlayButtonPressed);
}
template struct Registered<CrossPromoBannersAnalytics>;
