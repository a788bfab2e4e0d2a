#include "game/core/world/RoomInformations.h"
#include <algorithm>

float RoomInformations::PartOfWidth(float x) const {
    return leftLimit == rightLimit ? 0 : std::clamp((x - leftLimit) / (rightLimit - leftLimit), 0.f, 1.f);
}
