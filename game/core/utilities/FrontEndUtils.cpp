#include "game/core/utilities/FrontEndUtils.h"
#include <algorithm>

Vec3 FrontEndUtils::GetInterstitialPosition(Vec3 start, Vec3 end) {
    return GetInterstitialPosition(start, end, 0.3f, 0);
}

Vec3 FrontEndUtils::GetInterstitialPosition(Vec3 start, Vec3 end, float xDif, float yDif) {
    return {start.x + std::clamp(xDif, 0.f, 1.f) * (end.x - start.x),
            start.y + std::clamp(yDif, 0.f, 1.f) * (end.y - start.y), 0};
}
