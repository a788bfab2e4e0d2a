#pragma once
#include "engine/core/math/Vec2.h"

namespace engine {

/// Three floats. Where only the plane counts, it passes for a Vec2 and loses its z;
/// the other way the z must be named: `Vec3{place, z}`.
struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 xy, float z) : x(xy.x), y(xy.y), z(z) {}
    constexpr operator Vec2() const { return {x, y}; }

    friend constexpr bool operator==(const Vec3&, const Vec3&) = default;
    friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vec3 operator-(Vec3 a) { return {-a.x, -a.y, -a.z}; }
    friend constexpr Vec3 operator*(Vec3 a, float f) { return {a.x * f, a.y * f, a.z * f}; }
    friend constexpr Vec3 operator*(float f, Vec3 a) { return a * f; }
    friend constexpr Vec3 operator/(Vec3 a, float f) { return {a.x / f, a.y / f, a.z / f}; }
    constexpr Vec3& operator+=(Vec3 b) { return *this = *this + b; }
    constexpr Vec3& operator-=(Vec3 b) { return *this = *this - b; }
    constexpr Vec3& operator*=(float f) { return *this = *this * f; }

    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    Vec3 Normalized() const {
        float l = Length();
        return l > 1e-5f ? *this / l : Vec3{};
    }  // 0 stays 0
};

constexpr float Dot(const Vec3& a, const Vec3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

}
