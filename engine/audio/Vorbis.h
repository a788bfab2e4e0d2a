#pragma once
#include <cstdint>
#include <vector>
#include "engine/device/Bytes.h"

namespace engine {

/// Reads Ogg Vorbis files that lie in memory. Any thread may.
namespace Vorbis {
struct Head {
    int channels = 0;  // 0: no sound can be read
    int frequency = 0;
    int64_t samples = 0;  // of each channel
};

Head ReadHead(const Bytes& file);
std::vector<int16_t> Decode(const Bytes& file);  // as long as the head says; silent where it is damaged
bool IsWhole(const Bytes& file);                 // any Ogg file: a film too
}

}
