#include "game/core/utilities/ZDCVelmiraEaseTypes.h"
#include <cmath>

namespace ZDCVelmiraEaseTypes {

namespace {
constexpr float Pi = 3.1415927f, HalfPi = 1.5707964f;

float Power(float x, int n) { return n == 0 ? 1 : x * Power(x, n - 1); }
float In(float t, float b, float c, float d, int n) { return c * Power(t / d, n) + b; }
// Even powers are below zero on the way to 1, where odd ones are above.
float Out(float t, float b, float c, float d, int n) {
    float sign = n % 2 ? 1 : -1;
    return sign * c * (Power(t / d - 1, n) + sign) + b;
}
float InOut(float t, float b, float c, float d, int n) {
    float s = t / (d / 2), sign = n % 2 ? 1 : -1;
    return s < 1 ? c / 2 * Power(s, n) + b : sign * c / 2 * (Power(s - 2, n) + sign * 2) + b;
}
}

float LinearTween(float t, float b, float c, float d) { return In(t, b, c, d, 1); }
float EaseInQuad(float t, float b, float c, float d) { return In(t, b, c, d, 2); }
float EaseOutQuad(float t, float b, float c, float d) { return Out(t, b, c, d, 2); }
float EaseInOutQuad(float t, float b, float c, float d) { return InOut(t, b, c, d, 2); }
float EaseInCubic(float t, float b, float c, float d) { return In(t, b, c, d, 3); }
float EaseOutCubic(float t, float b, float c, float d) { return Out(t, b, c, d, 3); }
float EaseInOutCubic(float t, float b, float c, float d) { return InOut(t, b, c, d, 3); }
float EaseInQuart(float t, float b, float c, float d) { return In(t, b, c, d, 4); }
float EaseOutQuart(float t, float b, float c, float d) { return Out(t, b, c, d, 4); }
float EaseInOutQuart(float t, float b, float c, float d) { return InOut(t, b, c, d, 4); }
float EseInQuint(float t, float b, float c, float d) { return In(t, b, c, d, 5); }
float EaseOutQuint(float t, float b, float c, float d) { return Out(t, b, c, d, 5); }
float EaseInOutQuint(float t, float b, float c, float d) { return InOut(t, b, c, d, 5); }

float EaseInSine(float t, float b, float c, float d) { return -c * std::cos(t / d * HalfPi) + c + b; }
float EaseOutSine(float t, float b, float c, float d) { return c * std::sin(t / d * HalfPi) + b; }
float EaseInOutSine(float t, float b, float c, float d) { return -c / 2 * (std::cos(Pi * t / d) - 1) + b; }

float EaseInExpo(float t, float b, float c, float d) { return c * std::exp2(10 * (t / d - 1)) + b; }
float EaseOutExpo(float t, float b, float c, float d) { return c * (1 - std::exp2(-10 * t / d)) + b; }
float EaseInOutExpo(float t, float b, float c, float d) {
    float s = t / (d / 2);
    return s < 1 ? c / 2 * std::exp2(10 * (s - 1)) + b : c / 2 * (2 - std::exp2(-10 * (s - 1))) + b;
}

float EaseInCirc(float t, float b, float c, float d) { return -c * (std::sqrt(1 - Power(t / d, 2)) - 1) + b; }
float EaseOutCirc(float t, float b, float c, float d) { return c * std::sqrt(1 - Power(t / d - 1, 2)) + b; }
float EaseInOutCirc(float t, float b, float c, float d) {
    float s = t / (d / 2);
    return s < 1 ? -c / 2 * (std::sqrt(1 - s * s) - 1) + b : c / 2 * (std::sqrt(1 - Power(s - 2, 2)) + 1) + b;
}

}
