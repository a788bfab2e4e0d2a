#pragma once
#include <optional>
#include "engine/scene/tasks/Task.h"
#include "game/promotion/installs/InstallTrackEntry.h"

/// Carries the news of a tap from one of the maker's apps to the one that is installed because of it.
struct IInstallTracker {
    virtual ~IInstallTracker() = default;
    virtual Task<std::optional<InstallTrackEntry>> TryGetInstallTrackEntry() = 0;  // the one left for this app, once
    virtual Task<> AddInstallTrackEntry(InstallTrackEntry entry) = 0;              // logs its errors and never fails
};
