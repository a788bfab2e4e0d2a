#pragma once
#include <optional>
#include <string>
#include <vector>
#include "engine/core/Event.h"
#include "engine/scene/Asset.h"
#include "game/core/Engine.h"

/// Where behaviours report what happened, without knowing the analytics service. What nobody hears is lost.
class AnalyticEventPipe : public Asset {
public:
    struct AnalyticParameter {
        std::string parameterName;
        std::optional<std::string> stringValue;
        std::optional<int64_t> longValue;
        std::optional<double> doubleValue;

        AnalyticParameter() = default;
        AnalyticParameter(std::string name, std::string value)
            : parameterName(std::move(name)), stringValue(std::move(value)) {}
        AnalyticParameter(std::string name, int64_t value) : parameterName(std::move(name)), longValue(value) {}
        AnalyticParameter(std::string name, double value) : parameterName(std::move(name)), doubleValue(value) {}
    };
    using Parameters = std::vector<AnalyticParameter>;

    Event<const std::string&, const Parameters&> OnInvokedCustomEvent;
    Event<const std::string&> OnInvokedSimpleEvent;

    void InvokeSimpleEvent(const std::string& eventName) { OnInvokedSimpleEvent.Raise(eventName); }
    void InvokeCustomEvent(const std::string& eventName, const Parameters& parameters) {
        OnInvokedCustomEvent.Raise(eventName, parameters);
    }

private:
    static void Describe(TypeBuilder<AnalyticEventPipe>& type);
    friend TypeAccess;
};
