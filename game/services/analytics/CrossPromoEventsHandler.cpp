#include "game/services/analytics/CrossPromoEventsHandler.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/services/IAnalytics.h"
#include "engine/device/services/Services.h"
#include "game/promotion/events/CrossPromoUtils.h"
#include "game/services/analytics/AnalyticsServiceManager.h"

Task<bool> CrossPromoEventsHandler::WaitAnalyticsReady() {
    using enum AnalyticsServiceManager::ServiceLoadState;
    const Ref<AnalyticsServiceManager> manager = AnalyticsServiceManager::Instance;
    while (manager && manager->serviceLoadState == Initializing) co_await NextFrame();
    co_return manager && manager->serviceLoadState == Initialized;
}

void CrossPromoEventsHandler::SendClickEvent(const GameInfo& gameInfo, const std::string& sender,
                                             const Customizer& customizer) {
    SendClickWhenReady(gameInfo.BundleIdentifier, sender,
                       CrossPromoUtils::GetABIndex(customizer.GetFullCustomizations(), sender));
}

// The hub does not wait before a click, but nothing may be sent where the service is switched off.
Task<> CrossPromoEventsHandler::SendClickWhenReady(std::string game, std::string sender, int64_t ab) {
    const bool isReady = co_await WaitAnalyticsReady();
    if (isReady) Services::Analytics().LogEvent("click", {{"target_game", game}, {"placement", sender}, {"ab", ab}});
}

void CrossPromoEventsHandler::SendImpression(const BundledImpressionData& data) {
    Services::Analytics().LogEvent("impression", {{"game_list", data.GetTargetString()}, {"placement", data.Sender}});
}

void CrossPromoEventsHandler::SendInstallEvent(const InstallTrackEntry& trackEntry) {
    const int64_t ab = CrossPromoUtils::GetABIndex(trackEntry.Customizations, trackEntry.Sender);
    Services::Analytics().LogEvent(
        "install", {{"sender_game", trackEntry.SenderApplication}, {"placement", trackEntry.Sender}, {"ab", ab}});
}

void CrossPromoEventsHandler::Describe(TypeBuilder<CrossPromoEventsHandler>& type) {
    type.Name("Game", "CrossPromoEventsHandler");
    type.Base<ScriptableCrossPromoEvents>();
    type.NeverSaved();
}
template struct Registered<CrossPromoEventsHandler>;
