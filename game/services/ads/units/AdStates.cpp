#include "game/services/ads/units/AdStates.h"
#include <array>
#include <cstddef>

const char* NameOf(AdLoadState state) {
    return std::array{"None", "Loading", "Loaded", "FailedToLoad", "LoadCanceled"}.at(static_cast<size_t>(state));
}
