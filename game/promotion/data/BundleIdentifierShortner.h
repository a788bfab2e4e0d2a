#pragma once
#include <string>
#include <string_view>
#include <vector>
#include "game/core/Engine.h"

/// Short names for packages, so that one analytics event has room for many impressions.
struct BundleIdentifierShortner {
    /// For whoever makes up a short name; look-ups do not check it.
    static constexpr std::string_view AllowedChars = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

    struct Entry {
        std::string ShortIdentifier, BundleIdentifier;

        static void Describe(TypeBuilder<Entry>& type);
    };
    std::vector<Entry> _entries;

    bool TryGetShortIdentifier(std::string_view bundleIdentifier, std::string& shortIdentifier) const;

    static void Describe(TypeBuilder<BundleIdentifierShortner>& type);
};
