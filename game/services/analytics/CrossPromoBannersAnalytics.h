#pragma once
#include <string>
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class AnalyticEventPipe;
class CrossPromoCornerBannerHandlerBehaviour;
class CrossPromoVerticalBannerHandlerBehaviour;

/// Reports at each press of the play button whether the title's banners were seen since the last one.
class CrossPromoBannersAnalytics : public Component {
public:
    Ref<AnalyticEventPipe> mainPipe;
    Ref<CrossPromoCornerBannerHandlerBehaviour> _cornerBannerScriptable;
    Ref<CrossPromoVerticalBannerHandlerBehaviour> _verticalBannerScriptable;

    void PlayButtonPressed();

protected:
    void Start() override;

private:
    static constexpr const char* NoReport = "error_not_shown";

    std::string crossPromoCornerDisplayed = NoReport, crossPromoVerticalDisplayed = NoReport;

    void CrossPromoCornerShown(bool shown) { crossPromoCornerDisplayed = StateOf(shown); }
    void CrossPromoVerticalShown(bool shown) { crossPromoVerticalDisplayed = StateOf(shown); }
    static const char* StateOf(bool shown) { return shown ? "is_shown" : "hidden"; }
    static std::string InternetState();

    static void Describe(TypeBuilder<CrossPromoBannersAnalytics>& type);
    friend TypeAccess;
};
