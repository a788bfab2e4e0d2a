#include "game/services/ads/networks/IAdNetwork.h"
#include <array>

const char* NameOf(AdOutcome outcome) {
    constexpr std::array names{"Loaded",  "Empty", "FailedToLoad", "AlreadyLoaded", "Shown",     "FailedToShow",
                               "Clicked", "Ended", "Closed",       "VideoStarted",  "Impression"};
    const auto index = static_cast<size_t>(outcome);
    return index < names.size() ? names[index] : "Unknown";
}
