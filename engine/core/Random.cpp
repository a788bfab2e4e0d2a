#include "engine/core/Random.h"
#include <algorithm>
#include <cmath>
#include <numbers>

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

static Vec2 AnyDirection(Random& random) {
    float angle = random.Value() * 2 * std::numbers::pi_v<float>;
    return {std::cos(angle), std::sin(angle)};
}

Vec2 Random::InCircle() {
    float radius = std::sqrt(Value());
    return AnyDirection(*this) * radius;
}

Vec3 Random::OnSphere() {
    float z = Between(-1.f, 1.f);
    return {AnyDirection(*this) * std::sqrt(1 - z * z), z};
}

}
