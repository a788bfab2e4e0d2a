#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class AnalyticsServiceSetup;

/// Starts the analytics service. Where the service must not run, or its start throws, the state stays `Initializing`.
class AnalyticsServiceManager : public Component {
public:
    enum class ServiceLoadState : int32_t { Initializing, Initialized, ErrorToInitialize };

    static inline Ref<AnalyticsServiceManager> Instance;  // the last one that woke
    int dependencyStatus = 0;                             // 0: available
    ServiceLoadState serviceLoadState = ServiceLoadState::Initializing;

    Ref<AnalyticsServiceSetup> Analytics();

protected:
    void Wake() override { Instance = this; }
    void Start() override { StartService(); }

private:
    Ref<AnalyticsServiceSetup> _analytics;

    Task<> StartService();

    static void Describe(TypeBuilder<AnalyticsServiceManager>& type);
    friend TypeAccess;
};
