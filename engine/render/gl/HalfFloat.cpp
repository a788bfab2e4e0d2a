#include "engine/render/gl/HalfFloat.h"
#include <bit>
#include <cmath>

namespace engine {

float FromHalf(uint16_t half) {
    int exponent = half >> 10 & 31, digits = half & 1023;
    float size = exponent == 0    ? std::ldexp(static_cast<float>(digits), -24)
                 : exponent == 31 ? (digits ? NAN : INFINITY)
                                  : std::ldexp(static_cast<float>(digits + 1024), exponent - 25);
    return half >> 15 ? -size : size;
}

uint16_t ToHalf(float value) {
    uint16_t sign = std::signbit(value) ? 0x8000 : 0;
    float size = std::fabs(value);
    if (std::isnan(size)) return sign | 0x7e00;
    if (size >= 65520) return sign | 0x7c00;
    if (size < 0x1p-14f) return sign | static_cast<uint16_t>(std::nearbyint(size * 0x1p24f));
    uint32_t bits = std::bit_cast<uint32_t>(size);
    bits += 0xfff + (bits >> 13 & 1);  // rounds to the nearest, ties to even
    return sign | static_cast<uint16_t>((bits >> 13) - (112 << 10));
}

}
