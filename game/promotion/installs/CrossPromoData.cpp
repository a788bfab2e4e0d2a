#include "game/promotion/installs/CrossPromoData.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"

bool CrossPromoData::RemoveOldEntries() {
    return std::erase_if(Entries,
                         [now = Date::Now()](const InstallTrackEntry& entry) { return entry.Expiry() < now; }) > 0;
}

const InstallTrackEntry* CrossPromoData::TryGet(const std::string& identifier) const {
    auto entry = std::ranges::find(Entries, identifier, &InstallTrackEntry::TargetApplication);
    return entry != Entries.end() ? &*entry : nullptr;
}

bool CrossPromoData::Remove(const InstallTrackEntry& entry) {
    auto found = std::ranges::find_if(Entries, [&](const InstallTrackEntry& other) { return &other == &entry; });
    if (found == Entries.end()) return false;
    Entries.erase(found);
    return true;
}

void CrossPromoData::Describe(TypeBuilder<CrossPromoData>& type) {
    type.Name("Game", "CrossPromo.CrossPromoData");
    type.Field("Entries", &CrossPromoData::Entries);
}
template struct Registered<CrossPromoData>;
