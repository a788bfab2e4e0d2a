#include "engine/ui/Fingertip.h"
#include <algorithm>
#include <cmath>
#include "engine/device/Device.h"
#include "engine/render/Screen.h"

namespace engine {

float Fingertip::Width() {
    constexpr float Inches = 7 / 25.4f;
    constexpr float Most = 1 / 7.f;  // of the screen's height, for phones that tell nonsense of their size
    return std::min(Inches * Device::Current().dpi, Most * Screen::Size().y);
}

float Fingertip::AwayFrom(Vec2 low, Vec2 high) const {
    auto away = [&](float from, float to, float place) {
        const float beside = std::max({from - place, place - to, 0.f}), grown = std::max(width - (to - from), 0.f) / 2;
        return beside <= grown ? beside : INFINITY;
    };
    return std::hypot(away(low.x, high.x, at.x), away(low.y, high.y, at.y));
}

}
