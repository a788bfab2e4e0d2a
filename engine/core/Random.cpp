#include "engine/core/Random.h"
#include <algorithm>

namespace engine {

static thread_local Random chance(1);

Random& Chance() { return chance; }

void SeedChance(uint32_t seed) { chance = Random(seed); }

Random::Random(uint32_t seed) : state(seed) {}

uint32_t Random::Next() {
    uint64_t x = state += 0x9E3779B97F4A7C15;  // splitmix64: any seed is as good as another
    x = (x ^ (x >> 30)) * 0xBF58476D1CE4E5B9;
    x = (x ^ (x >> 27)) * 0x94D049BB133111EB;
    return static_cast<uint32_t>((x ^ (x >> 31)) >> 32);
}

float Random::Value() { return static_cast<float>(Next() >> 8) / 0xFFFFFF; }

float Random::Between(float a, float b) {
    double way = static_cast<double>(Next()) / 0xFFFFFFFF;
    return static_cast<float>(a + (static_cast<double>(b) - a) * way);
}

int Random::Between(int a, int b) {
    auto [low, high] = std::minmax(a, b);
    uint64_t choices = static_cast<uint64_t>(static_cast<int64_t>(high) - low) + 1;
    return static_cast<int>(low + static_cast<int64_t>(Next() * choices >> 32));
}

int Random::Below(int from, int to) {
    if (from == to) return from;
    return Between(from, to > from ? to - 1 : to + 1);
}

}
