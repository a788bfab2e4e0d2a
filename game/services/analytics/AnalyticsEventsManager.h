#pragma once
#include <functional>
#include "engine/scene/Component.h"
#include "game/services/analytics/AnalyticEventPipe.h"

/// Hands the events of a pipe to the analytics service, each as soon as the service has started. It outlives
/// scenes; every scene may bring one, and only the first for a pipe stays.
class AnalyticsEventsManager : public Component {
public:
    Ref<AnalyticEventPipe> analyticEventPipe;

protected:
    void Wake() override;

private:
    bool isListening = false;

    void SimpleAnalyticsEvent(const std::string& eventName) { CustomAnalyticsEvent(eventName, {}); }
    void CustomAnalyticsEvent(const std::string& eventName, const AnalyticEventPipe::Parameters& parameters);
    Routine WaitServiceDependencies(std::function<void()> onSuccess);

    static void Describe(TypeBuilder<AnalyticsEventsManager>& type);
    friend TypeAccess;
};
