#include "engine/device/services/RemoteConfigStandIn.h"
#include "engine/core/Date.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/scene/tasks/TaskSource.h"

namespace engine {

Task<> RemoteConfigStandIn::Fetch() {
    const DeviceRemoteConfig wanted = Device::Current().remoteConfig;
    const Task<> never = TaskSource<void>().GetTask();
    if (wanted.fetch == "never") co_await never;
    co_await Seconds(wanted.after);

    if (wanted.fetch == "pending") info = {};
    else if (wanted.fetch == "throttled")
        info = {FetchStatus::Failure, FailureReason::Throttled, Date::Now() + Date::Hour};
    else if (wanted.fetch == "done" && ReadValues(wanted.file))
        info = {.lastFetchStatus = FetchStatus::Success, .fetchTime = Date::Now()};
    else info = {FetchStatus::Failure, FailureReason::Error};
}

bool RemoteConfigStandIn::ReadValues(const std::string& file) {
    try {
        fetched = file.empty() ? JsonValue() : Json::Read<JsonValue>(Files::ReadText(Files::FindContent(file)));
        return true;
    } catch (...) {
        Log::Warning("The remote values in " + file + " cannot be read: " + TextOf(std::current_exception()));
        return false;
    }
}

std::string RemoteConfigStandIn::Text(std::string_view key) const {
    const JsonValue* value = active.Find(key);
    if (!value) return "";
    return value->As<std::string>() ? *value->As<std::string>() : Json::Write(*value);
}

}
