#pragma once
#include "engine/device/services/IAnalytics.h"

namespace engine {

/// Nothing leaves the machine: an event becomes a line of the log, and a line of JSON in a local file.
class AnalyticsStandIn : public IAnalytics {
public:
    static std::string EventFile();

    std::string AppName() override { return "stand-in"; }
    Task<int> CheckAndFixDependencies() override;
    void SetDebugLog() override {}
    void SetUserProperty(std::string_view name, std::string_view value) override;
    void EnableCollection() override { collects = true; }
    void LogEvent(std::string_view name, const std::vector<Parameter>& parameters) override;

private:
    bool collects = false;
};

}
