#include "engine/core/math/Color.h"
#include <cmath>

namespace engine {

Color::operator Color32() const {
    auto byte = [](float channel) {  // not a number becomes 0
        return static_cast<uint8_t>(channel > 0 ? std::lround(std::fmin(channel, 1.0f) * 255) : 0);
    };
    return {byte(r), byte(g), byte(b), byte(a)};
}

}
