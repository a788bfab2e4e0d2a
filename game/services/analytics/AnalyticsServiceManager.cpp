#include "game/services/analytics/AnalyticsServiceManager.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "engine/device/Device.h"
#include "engine/device/services/IAnalytics.h"
#include "engine/device/services/Services.h"
#include "engine/scene/SceneObject.h"
#include "game/services/analytics/AnalyticsServiceSetup.h"
#include "game/services/analytics/AnalyticsServiceUtils.h"

Ref<AnalyticsServiceSetup> AnalyticsServiceManager::Analytics() {
    if (!_analytics) _analytics = Owner().Get<AnalyticsServiceSetup>();
    return _analytics;
}

// An error is logged by the task, since nobody waits for it.
Task<> AnalyticsServiceManager::StartService() {
    serviceLoadState = ServiceLoadState::Initializing;
    IAnalytics& service = Services::Analytics();
    if (!AnalyticsServiceUtils::CheckIfServiceShouldWork()) co_return;
    Task<int> check = service.CheckAndFixDependencies();
    dependencyStatus = co_await check;
    if (!IsAlive()) co_return;
    if (dependencyStatus != 0) {
        Log::Error("Could not resolve all dependencies of the analytics service: " + std::to_string(dependencyStatus));
        serviceLoadState = ServiceLoadState::ErrorToInitialize;
        co_return;
    }
    Log::Info("The dependencies of the analytics service are available");
    Analytics()->Initialize();
    if (App::isDevelopment) service.SetDebugLog();
    Log::Info("Analytics app " + service.AppName() + " of " + Device::Current().app);
    serviceLoadState = ServiceLoadState::Initialized;
}

static void Describe(TypeBuilder<AnalyticsServiceManager::ServiceLoadState>& type) {
    using enum AnalyticsServiceManager::ServiceLoadState;
    type.Name("Game", "AnalyticsServiceManager+ServiceLoadState");
    type.Choice("Initializing", Initializing);
    type.Choice("Initialized", Initialized);
    type.Choice("ErrorToInitialize", ErrorToInitialize);
}

void AnalyticsServiceManager::Describe(TypeBuilder<AnalyticsServiceManager>& type) {
    type.Name("Game", "AnalyticsServiceManager");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("dependencyStatus", &AnalyticsServiceManager::dependencyStatus);
    type.Field("serviceLoadState", &AnalyticsServiceManager::serviceLoadState);
}
template struct Registered<AnalyticsServiceManager::ServiceLoadState>;
template struct Registered<AnalyticsServiceManager>;
