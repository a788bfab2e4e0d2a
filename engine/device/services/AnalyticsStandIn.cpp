#include "engine/device/services/AnalyticsStandIn.h"
#include <filesystem>
#include <fstream>
#include <sstream>
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonValue.h"
#include "engine/scene/tasks/TaskSource.h"

namespace engine {

/// A full file becomes the one older file, so that the two never take more than 2 MB.
static bool AppendEventLine(const std::string& line) {
    constexpr uintmax_t LargestFile = 1 << 20;
    try {
        const std::string path = AnalyticsStandIn::EventFile();
        if (Files::FileExists(path) && std::filesystem::file_size(path) > LargestFile)
            std::filesystem::rename(path, path + ".old");
        return bool(std::ofstream(path, std::ios::app) << line << std::endl);
    } catch (const std::exception&) {
        return false;
    }
}

std::string AnalyticsStandIn::EventFile() { return Files::Join(Files::Cache(), "analytics.jsonl"); }

Task<int> AnalyticsStandIn::CheckAndFixDependencies() {
    TaskSource<int> answer;
    const std::string& analytics = Device::Current().analytics;
    if (analytics == "done") answer.Succeed(0);
    else if (analytics == "missing") answer.Succeed(1);
    else if (analytics == "failed")
        answer.Fail(std::make_exception_ptr(std::runtime_error("The analytics service could not be asked")));
    return answer.GetTask();  // "never" stays open
}

void AnalyticsStandIn::SetUserProperty(std::string_view name, std::string_view value) {
    Log::Info("Set the user property " + std::string(name) + " to " + std::string(value));
}

void AnalyticsStandIn::LogEvent(std::string_view name, const std::vector<Parameter>& parameters) {
    if (!collects) return;
    std::ostringstream line;
    line << "Analytics: " << name;
    JsonValue::Map values;
    for (const Parameter& parameter : parameters)
        std::visit(
            [&](const auto& value) {
                line << ' ' << parameter.name << '=' << value;
                values.emplace_back(parameter.name, JsonValue{value});
            },
            parameter.value);
    Log::Info(line.str());

    const JsonValue event{JsonValue::Map{{"event", {std::string(name)}}, {"parameters", {values}}}};
    if (!AppendEventLine(Json::Write(event))) Log::Info("The event could not be written to the analytics file");
}

}
