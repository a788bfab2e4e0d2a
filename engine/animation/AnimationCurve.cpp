#include "engine/animation/AnimationCurve.h"
#include <algorithm>
#include <cmath>
#include "engine/core/TypeBuilder.h"

namespace engine {

float AnimationCurve::At(float time) const {
    if (keys.empty()) return 0;
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Keyframe& key) { return t < key.time; });
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;
    const Keyframe &a = next[-1], &b = *next;
    if (!std::isfinite(a.outTangent) || !std::isfinite(b.inTangent)) return a.value;
    const float span = b.time - a.time, t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.outTangent + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * span * b.inTangent;
}

void Describe(TypeBuilder<Keyframe>& type) {
    type.Name("Engine", "Keyframe");
    type.Field("time", &Keyframe::time);
    type.Field("value", &Keyframe::value);
    type.Field("inTangent", &Keyframe::inTangent);
    type.Field("outTangent", &Keyframe::outTangent);
    type.Field("inWeight", &Keyframe::inWeight);
    type.Field("outWeight", &Keyframe::outWeight);
    type.Field("weightedMode", &Keyframe::weightedMode);
}

void Describe(TypeBuilder<AnimationCurve>& type) {
    type.Name("Engine", "AnimationCurve");
    type.Field("keys", &AnimationCurve::keys);
    type.Field("preWrapMode", &AnimationCurve::preWrapMode);
    type.Field("postWrapMode", &AnimationCurve::postWrapMode);
}

}

template struct Registered<engine::Keyframe>;
template struct Registered<engine::AnimationCurve>;
