#include "game/kit/Slerp.h"
#include "game/kit/Maths.h"

Vec3 Kit::Slerp(Vec3 from, Vec3 to, float t) {
    t = Clamp01(t);
    Vec3 start = from.Normalized(), end = to.Normalized();
    float cosine = Dot(start, end);
    Vec3 across = end - start * cosine;
    if (t == 1 || start == Vec3{} || across.Length() < 1e-4f) return Mix(from, to, t);
    float angle = std::atan2(across.Length(), cosine) * t;
    return (start * std::cos(angle) + across.Normalized() * std::sin(angle)) * Mix(from.Length(), to.Length(), t);
}
