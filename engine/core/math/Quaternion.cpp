#include "engine/core/math/Quaternion.h"
#include <numbers>

namespace engine {

Quaternion Quaternion::FromAngles(Vec3 degrees) {
    constexpr double half = std::numbers::pi / 360;
    double sx = std::sin(degrees.x * half), cx = std::cos(degrees.x * half);
    double sy = std::sin(degrees.y * half), cy = std::cos(degrees.y * half);
    double sz = std::sin(degrees.z * half), cz = std::cos(degrees.z * half);
    return {static_cast<float>(cy * sx * cz + sy * cx * sz), static_cast<float>(sy * cx * cz - cy * sx * sz),
            static_cast<float>(cy * cx * sz - sy * sx * cz), static_cast<float>(cy * cx * cz + sy * sx * sz)};
}

Vec3 Quaternion::Angles() const {
    double x = this->x, y = this->y, z = this->z, w = this->w;
    double length = x * x + y * y + z * z + w * w;
    if (length == 0) return {};
    double s = 2 / length;

    double sinX = s * (w * x - y * z), cosXsinZ = s * (x * y + w * z), cosXcosZ = 1 - s * (x * x + z * z);
    double cosX = std::hypot(cosXsinZ, cosXcosZ);
    double aboutX = std::atan2(sinX, cosX), aboutY, aboutZ;
    if (cosX > 1e-6) {
        aboutY = std::atan2(s * (x * z + w * y), 1 - s * (x * x + y * y));
        aboutZ = std::atan2(cosXsinZ, cosXcosZ);
    } else {  // looking straight up or down, y and z turn about the same axis
        aboutY = std::atan2(s * (w * y - x * z), 1 - s * (y * y + z * z));
        aboutZ = 0;
    }

    auto inCircle = [](double radians) {
        float degrees = static_cast<float>(radians * 180 / std::numbers::pi);
        if (degrees < 0) degrees += 360;
        return degrees < 360 ? degrees : 0;
    };
    return {inCircle(aboutX), inCircle(aboutY), inCircle(aboutZ)};
}

Quaternion operator*(const Quaternion& a, const Quaternion& b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vec3 operator*(const Quaternion& turn, Vec3 v) {
    auto cross = [](Vec3 a, Vec3 b) {
        return Vec3(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);
    };
    Vec3 axis{turn.x, turn.y, turn.z}, side = 2 * cross(axis, v);
    return v + turn.w * side + cross(axis, side);
}

}
