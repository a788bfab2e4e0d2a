#pragma once
#include "engine/core/math/Color32.h"

namespace engine {

/// A colour in floats. Values outside 0 to 1 are allowed and kept: tints above 1 brighten.
struct Color {
    float r = 0, g = 0, b = 0, a = 0;

    constexpr Color() = default;
    constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
    constexpr Color(Color32 c) : r(c.r / 255.f), g(c.g / 255.f), b(c.b / 255.f), a(c.a / 255.f) {}
    explicit operator Color32() const;  // clamped and rounded

    friend constexpr bool operator==(const Color&, const Color&) = default;
    friend constexpr Color operator*(Color c, float f) { return {c.r * f, c.g * f, c.b * f, c.a * f}; }
    friend constexpr Color operator+(Color a, Color b) { return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a}; }
    friend constexpr Color operator-(Color a, Color b) { return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a}; }
};

}
