#include "game/services/analytics/AnalyticsEventsManager.h"
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/services/IAnalytics.h"
#include "engine/device/services/Services.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include "game/services/analytics/AnalyticsServiceManager.h"
#include "game/services/analytics/AnalyticsServiceSetup.h"
#include "game/services/analytics/AnalyticsServiceUtils.h"

namespace {
constexpr float LongestWaitForManager = 10;

IAnalytics::Parameter VerifyCustomParameterValue(const AnalyticEventPipe::AnalyticParameter& parameter) {
    if (parameter.stringValue) return {parameter.parameterName, *parameter.stringValue};
    if (parameter.longValue) return {parameter.parameterName, *parameter.longValue};
    if (parameter.doubleValue) return {parameter.parameterName, *parameter.doubleValue};
    throw std::invalid_argument("Parameter null!");
}

std::vector<IAnalytics::Parameter> CreateParameters(const AnalyticEventPipe::Parameters& parameters) {
    std::vector<IAnalytics::Parameter> created;
    for (const auto& parameter : parameters) created.push_back(VerifyCustomParameterValue(parameter));
    return created;
}
}

void AnalyticsEventsManager::Wake() {
    if (!AnalyticsServiceUtils::CheckIfServiceShouldWork()) return;
    std::vector<Ref<AnalyticsEventsManager>> managers;
    Scenes::All(managers);
    for (const auto& other : managers)
        if (other->isListening && other->analyticEventPipe == analyticEventPipe) return Destroy(this);

    Place().SetParent(nullptr);
    Scenes::Preserve(Owner());
    analyticEventPipe->OnInvokedSimpleEvent.Add(this, &AnalyticsEventsManager::SimpleAnalyticsEvent);
    analyticEventPipe->OnInvokedCustomEvent.Add(this, &AnalyticsEventsManager::CustomAnalyticsEvent);
    isListening = true;
}

void AnalyticsEventsManager::CustomAnalyticsEvent(const std::string& eventName,
                                                  const AnalyticEventPipe::Parameters& parameters) {
    if (!AnalyticsServiceUtils::CheckIfServiceShouldWork()) return;
    StartRoutine(WaitServiceDependencies([eventName, parameters] {
        Services::Analytics().LogEvent(eventName, CreateParameters(parameters));
        Log::Info("Logged the event " + eventName);
    }));
}

Routine AnalyticsEventsManager::WaitServiceDependencies(std::function<void()> onSuccess) {
    using enum AnalyticsServiceManager::ServiceLoadState;
    const Ref<AnalyticsServiceManager>& manager = AnalyticsServiceManager::Instance;  // the next scene brings its own
    for (float waited = 0; !manager || manager->serviceLoadState == Initializing;) {
        if (manager && !manager->Analytics()) co_return Log::Error("Analytics failed to initialize");
        if (!manager) waited += Clock::FrameTime;
        if (waited > LongestWaitForManager) co_return Log::Error("The analytics service manager failed to initialize");
        co_await NextFrame();
    }
    if (manager->serviceLoadState != Initialized) co_return;
    Log::Info("Analytics is initialized");
    onSuccess();
}

void AnalyticsEventsManager::Describe(TypeBuilder<AnalyticsEventsManager>& type) {
    type.Name("Game", "Zandrel.Analytics.AnalyticsEventsManager");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("analyticEventPipe", &AnalyticsEventsManager::analyticEventPipe);
}
template struct Registered<AnalyticsEventsManager>;
