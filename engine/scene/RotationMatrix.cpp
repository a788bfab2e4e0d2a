#include "engine/scene/RotationMatrix.h"
#include <cmath>
#include <numbers>

namespace engine {

namespace {
struct SinCos {
    double sin, cos;

    explicit SinCos(double degrees) {
        double quarters = std::nearbyint(degrees / 90), rest = (degrees - quarters * 90) * std::numbers::pi / 180;
        double s = std::sin(rest), c = std::cos(rest);
        switch (static_cast<int>(std::fmod(quarters, 4)) & 3) {
        case 0:
            sin = s;
            cos = c;
            break;
        case 1:
            sin = c;
            cos = -s;
            break;
        case 2:
            sin = -s;
            cos = -c;
            break;
        default:
            sin = -c;
            cos = s;
            break;
        }
    }
};

float Degrees(double sin, double cos) {
    double degrees = std::atan2(sin, cos) * 180 / std::numbers::pi;
    if (std::abs(degrees) < 1e-9) return 0;  // what the calculation left over
    float result = static_cast<float>(degrees < 0 ? degrees + 360 : degrees);
    return result < 360 ? result : 0;
}
}

RotationMatrix RotationMatrix::FromAngles(Vec3 degrees) {
    SinCos x(degrees.x), y(degrees.y), z(degrees.z);
    return {{y.cos * z.cos + y.sin * x.sin * z.sin, x.cos * z.sin, -y.sin * z.cos + y.cos * x.sin * z.sin},
            {-y.cos * z.sin + y.sin * x.sin * z.cos, x.cos * z.cos, y.sin * z.sin + y.cos * x.sin * z.cos},
            {y.sin * x.cos, -x.sin, y.cos * x.cos}};
}

Vec3 RotationMatrix::Angles() const {
    double cosX = std::hypot(x.y, y.y);
    if (cosX < 1e-7) return {Degrees(-z.y, cosX), Degrees(-x.z, x.x), 0};  // y and z turn about the same axis
    return {Degrees(-z.y, cosX), Degrees(z.x, z.z), Degrees(x.y, y.y)};
}

RotationMatrix::Axis RotationMatrix::operator*(Axis a) const {
    return {x.x * a.x + y.x * a.y + z.x * a.z, x.y * a.x + y.y * a.y + z.y * a.z, x.z * a.x + y.z * a.y + z.z * a.z};
}

RotationMatrix RotationMatrix::Transposed() const { return {{x.x, y.x, z.x}, {x.y, y.y, z.y}, {x.z, y.z, z.z}}; }

RotationMatrix RotationMatrix::Scaled(Axis by) const {
    auto times = [](Axis a, double f) { return Axis{a.x * f, a.y * f, a.z * f}; };
    return {times(x, by.x), times(y, by.y), times(z, by.z)};
}

RotationMatrix RotationMatrix::Mirrored(Axis signs) const {
    RotationMatrix mirror = RotationMatrix().Scaled(signs);
    return mirror * *this * mirror;
}

double Length(RotationMatrix::Axis axis) { return std::sqrt(axis.x * axis.x + axis.y * axis.y + axis.z * axis.z); }

}
