#pragma once
#include <cstdint>

namespace engine {

/// Floats of 16 bits, as the light layer's pixels hold them.
float FromHalf(uint16_t half);
uint16_t ToHalf(float value);

}
