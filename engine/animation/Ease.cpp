#include "engine/animation/Ease.h"
#include <cmath>
#include <numbers>
#include "engine/core/TypeBuilder.h"

namespace engine {

float Eased(Ease ease, float u) {
    constexpr float pi = std::numbers::pi_v<float>, swing = 1.70158f, wideSwing = swing * 1.525f;
    const float w = u - 1, s = 2 * u, v = s - 2, k = s - 1;
    switch (ease) {
    case Ease::Linear: return u;
    case Ease::InQuad: return u * u;
    case Ease::InSine: return 1 - std::cos(pi * u / 2);
    case Ease::OutSine: return std::sin(pi * u / 2);
    case Ease::InOutSine: return (1 - std::cos(pi * u)) / 2;
    case Ease::InExpo: return std::exp2(10 * w);
    case Ease::OutExpo: return 1 - std::exp2(-10 * u);
    case Ease::InBack: return u * u * ((swing + 1) * u - swing);
    case Ease::OutBack: return 1 + w * w * ((swing + 1) * w + swing);
    case Ease::InOutBack:
        return s < 1 ? s * s * ((wideSwing + 1) * s - wideSwing) / 2
                     : (v * v * ((wideSwing + 1) * v + wideSwing) + 2) / 2;
    case Ease::InElastic: return -std::exp2(10 * w) * std::sin(2 * pi * (w - 0.075f) / 0.3f);
    case Ease::OutElastic: return 1 + std::exp2(-10 * u) * std::sin(2 * pi * (u - 0.075f) / 0.3f);
    case Ease::InOutElastic: {
        const float wave = std::sin(2 * pi * (k - 0.1125f) / 0.45f) / 2;
        return k < 0 ? -std::exp2(10 * k) * wave : 1 + std::exp2(-10 * k) * wave;
    }
    case Ease::OutBounce: {
        constexpr float a = 7.5625f;
        auto hop = [u](float middle, float height) { return a * (u - middle) * (u - middle) + height; };
        if (u < 4 / 11.f) return hop(0, 0);
        if (u < 8 / 11.f) return hop(6 / 11.f, 0.75f);
        if (u < 10 / 11.f) return hop(9 / 11.f, 0.9375f);
        return hop(21 / 22.f, 0.984375f);
    }
    }
    return u;
}

void Describe(TypeBuilder<Ease>& type) {
    type.Name("Engine", "Ease");
    type.Choice("Linear", Ease::Linear);
    type.Choice("InQuad", Ease::InQuad);
    type.Choice("InSine", Ease::InSine);
    type.Choice("OutSine", Ease::OutSine);
    type.Choice("InOutSine", Ease::InOutSine);
    type.Choice("InExpo", Ease::InExpo);
    type.Choice("OutExpo", Ease::OutExpo);
    type.Choice("InBack", Ease::InBack);
    type.Choice("OutBack", Ease::OutBack);
    type.Choice("InOutBack", Ease::InOutBack);
    type.Choice("InElastic", Ease::InElastic);
    type.Choice("OutElastic", Ease::OutElastic);
    type.Choice("InOutElastic", Ease::InOutElastic);
    type.Choice("OutBounce", Ease::OutBounce);
}

}

template struct Registered<engine::Ease>;
