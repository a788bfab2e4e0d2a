#include "game/kit/Hsv.h"
#include <algorithm>
#include <cmath>
#include "game/kit/Maths.h"

float Kit::HueOf(const Color& color) {
    auto [low, high] = std::minmax({color.r, color.g, color.b});
    if (low == high) return 0;
    float sixths = high == color.r   ? (color.g - color.b) / (high - low)
                   : high == color.g ? 2 + (color.b - color.r) / (high - low)
                                     : 4 + (color.r - color.g) / (high - low);
    return (sixths < 0 ? sixths + 6 : sixths) / 6;
}

std::string_view Kit::NameOfHue(const Color& color) {
    struct Range {
        std::string_view name;
        float above, below;  // in 255ths of the colour circle
    };
    static constexpr Range Ranges[] = {
        {"red", -1, 20}, {"yellow", 30, 50}, {"green", 80, 100}, {"blue", 150, 160}, {"purple", 190, 210}};
    const float hue = HueOf(color) * 255;
    for (const Range& each : Ranges)
        if (hue > each.above && hue < each.below) return each.name;
    return {};
}

Color Kit::FromHsv(float hue, float saturation, float value) {
    auto channel = [&](float sixthsAhead) {
        float sixth = std::fmod(sixthsAhead + 6 * (hue - std::floor(hue)), 6.f);
        return value * (1 - saturation * Clamp01(std::min(sixth, 4 - sixth)));
    };
    return {channel(5), channel(3), channel(1)};
}
