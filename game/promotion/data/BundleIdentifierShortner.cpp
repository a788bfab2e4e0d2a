#include "game/promotion/data/BundleIdentifierShortner.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"

bool BundleIdentifierShortner::TryGetShortIdentifier(std::string_view bundleIdentifier,
                                                     std::string& shortIdentifier) const {
    auto entry = std::ranges::find(_entries, bundleIdentifier, &Entry::BundleIdentifier);
    shortIdentifier = entry != _entries.end() ? entry->ShortIdentifier : "";
    return entry != _entries.end();
}

void BundleIdentifierShortner::Entry::Describe(TypeBuilder<Entry>& type) {
    type.Name("Game", "CrossPromo.BundleIdentifierShortner+Entry");
    type.Field("ShortIdentifier", &Entry::ShortIdentifier);
    type.Field("BundleIdentifier", &Entry::BundleIdentifier);
}
template struct Registered<BundleIdentifierShortner::Entry>;

void BundleIdentifierShortner::Describe(TypeBuilder<BundleIdentifierShortner>& type) {
    type.Name("Game", "CrossPromo.BundleIdentifierShortner");
    type.Field("_entries", &BundleIdentifierShortner::_entries);
}
template struct Registered<BundleIdentifierShortner>;
