#pragma once
#include <optional>
#include "game/promotion/installs/InstallTrackEntry.h"

/// The notes of all the maker's apps, where these share one file.
struct CrossPromoData {
    std::vector<InstallTrackEntry> Entries;

    bool RemoveOldEntries();                                               // true when there were any
    const InstallTrackEntry* TryGet(const std::string& identifier) const;  // the first for that app, or null
    bool Remove(const InstallTrackEntry& entry);                           // that very one

    static void Describe(TypeBuilder<CrossPromoData>& type);
};
