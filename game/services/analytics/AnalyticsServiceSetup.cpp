#include "game/services/analytics/AnalyticsServiceSetup.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Settings.h"
#include "engine/device/services/IAnalytics.h"
#include "engine/device/services/Services.h"
#include "game/services/analytics/AnalyticsServiceUtils.h"

static constexpr const char* FirstSessionKey = "FirstSessionFetched";

void AnalyticsServiceSetup::Initialize() {
    if (!AnalyticsServiceUtils::CheckIfServiceShouldWork()) return;
    Services::Analytics().SetUserProperty("allow_personalized_ads", "false");
    Services::Analytics().EnableCollection();
    Log::Info("Analytics is initialized");
    if (Settings::Has(FirstSessionKey)) return;
    FirstSessionEvent();
    Settings::Set(FirstSessionKey, 1);
}

void AnalyticsServiceSetup::FirstSessionEvent() {
    Services::Analytics().LogEvent("first_session");
    Log::Info("Logged the event first_session");
}

void AnalyticsServiceSetup::Describe(TypeBuilder<AnalyticsServiceSetup>& type) {
    type.Name("Game", "AnalyticsServiceSetup");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<AnalyticsServiceSetup>;
