#pragma once
#include "game/promotion/events/ScriptableCrossPromoEvents.h"

/// Sends the promotion's events to the analytics service, once that has started.
class CrossPromoEventsHandler : public ScriptableCrossPromoEvents {
protected:
    Task<bool> WaitAnalyticsReady() override;
    void SendClickEvent(const GameInfo& gameInfo, const std::string& sender, const Customizer& customizer) override;
    void SendImpression(const BundledImpressionData& data) override;
    void SendInstallEvent(const InstallTrackEntry& trackEntry) override;

private:
    Task<> SendClickWhenReady(std::string game, std::string sender, int64_t ab);

    static void Describe(TypeBuilder<CrossPromoEventsHandler>& type);
    friend TypeAccess;
};
