#include "game/services/remote/RemoteConfigHandler.h"
#include "engine/core/Date.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/services/Services.h"
#include "game/services/remote/CustomRemoteConfig.h"
#include "game/services/remote/RemoteConfigList.h"

static std::string TextOfMoment(Date moment) { return moment.Text("MMMM dd, yyyy HH:mm"); }

void RemoteConfigHandler::Wake() {
    Instance = this;
    if (_autoFetchData) FetchDataAsync();
}

Task<> RemoteConfigHandler::FetchDataAsync() {
    Log::Info("<color=cyan>RemoteConfigHandler Fetching data...</color>");
    const Task<> fetch = Services::RemoteConfig().Fetch();
    try {
        co_await fetch;
    } catch (...) {
        Log::Exception(std::current_exception());
    }
    if (IsAlive()) FetchComplete(fetch);
}

void RemoteConfigHandler::FetchComplete(const Task<>& fetchTask) {
    using enum IRemoteConfig::FetchStatus;
    using enum IRemoteConfig::FailureReason;
    if (!fetchTask.IsDone()) return Log::Error("RemoteConfigHandler Retrieval hasn't finished...");
    IRemoteConfig& service = Services::RemoteConfig();
    const IRemoteConfig::FetchInfo info = service.Info();
    if (info.lastFetchStatus == Success) {
        service.Activate();
        UpdateLocalValues(service);
        return Log::Info("<color=cyan>RemoteConfigHandler Remote data loaded and ready (last fetch time " +
                             TextOfMoment(info.fetchTime) + ").</color>",
                         this);
    }

    const bool isPending = info.lastFetchStatus == Pending;
    if (isPending) Log::Info("<color=cyan>RemoteConfigHandler Latest Fetch call still pending.</color>", this);
    else if (info.lastFailureReason == Throttled)
        Log::Warning("RemoteConfigHandler Fetch throttled until " + TextOfMoment(info.throttledUntil), this);
    else if (info.lastFailureReason == Error) Log::Warning("RemoteConfigHandler Fetch failed for unknown reason", this);
    Log::Error(std::string("FetchComplete was unsuccessful\nLastFetchStatus: ") + (isPending ? "Pending" : "Failure"),
               this);
}

// A value that its setting cannot read costs only that setting.
void RemoteConfigHandler::UpdateLocalValues(const IRemoteConfig& remoteConfig) {
    for (const auto& entry : _remoteConfigGame->configParams) {
        try {
            entry->FromJson(remoteConfig.Text(entry->JsonKey));
        } catch (...) {
            const std::string key = entry ? entry->JsonKey : "";
            Log::Error("The remote value " + key + " is not used: " + TextOf(std::current_exception()), this);
        }
    }
    OnDataSet.Raise();
    hasValidRemoteData = true;
}

void RemoteConfigHandler::Describe(TypeBuilder<RemoteConfigHandler>& type) {
    type.Name("Game", "RemoteConfigHandler");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_remoteConfigGame", &RemoteConfigHandler::_remoteConfigGame);
    type.Field("_autoFetchData", &RemoteConfigHandler::_autoFetchData);
    type.Event("OnDataSet", &RemoteConfigHandler::OnDataSet);
    type.Method("HasValidRemoteData", &RemoteConfigHandler::HasValidRemoteData);
}
template struct Registered<RemoteConfigHandler>;
