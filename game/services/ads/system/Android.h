#pragma once
#include "engine/device/Device.h"

namespace Android {

namespace VersionCodes {
inline constexpr int Kitkat = 19, Lollipop = 21, Marshmallow = 23, Nougat = 24, Oreo = 26, Pie = 28, Q = 29, R = 30;
}

namespace Version {
inline int SDK_INT() { return engine::Device::Current().apiLevel; }
}

}
