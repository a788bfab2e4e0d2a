#pragma once
#include <string>
#include <string_view>
#include "engine/core/Date.h"
#include "engine/scene/tasks/Task.h"

namespace engine {

/// The service from which the maker changes settings of games that are already installed.
struct IRemoteConfig {
    enum class FetchStatus { Success, Failure, Pending };
    enum class FailureReason { Invalid, Throttled, Error };
    struct FetchInfo {
        FetchStatus lastFetchStatus = FetchStatus::Pending;
        FailureReason lastFailureReason = FailureReason::Invalid;
        Date throttledUntil, fetchTime;
    };

    virtual ~IRemoteConfig() = default;
    virtual Task<> Fetch() = 0;  // how it went is told by `Info`
    virtual FetchInfo Info() const = 0;
    virtual void Activate() = 0;                               // what was fetched becomes what `Text` answers
    virtual std::string Text(std::string_view key) const = 0;  // empty when there is no such key
};

}
