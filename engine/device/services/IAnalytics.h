#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>
#include "engine/scene/tasks/Task.h"

namespace engine {

/// The service that counts what players do.
struct IAnalytics {
    struct Parameter {
        std::string name;
        std::variant<std::string, int64_t, double> value;
    };

    virtual ~IAnalytics() = default;
    virtual std::string AppName() = 0;                // of the service's default app
    virtual Task<int> CheckAndFixDependencies() = 0;  // 0: all that it needs is on the device
    virtual void SetDebugLog() = 0;
    virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
    virtual void EnableCollection() = 0;
    virtual void LogEvent(std::string_view name, const std::vector<Parameter>& parameters = {}) = 0;
};

}
