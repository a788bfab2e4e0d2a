#include "game/characters/care/Lingering.h"
#include <utility>
#include "engine/core/Clock.h"

bool Lingering::IsEnough(const Component& head, Vec2 bottle) {
    if (std::exchange(under, &head) != &head) rest = rubbing = {};
    constexpr float Tremble = 0.34f, Stroke = 1.5f;  // of a child's finger, at rest and rubbing
    const bool rests = rest.Lasts(bottle, 0.4f, Tremble), rubs = rubbing.Lasts(bottle, 0.8f, Stroke);
    return rests || rubs;
}

bool Lingering::Stay::Lasts(Vec2 bottle, float seconds, float reach) {
    constexpr float Turn = 0.3f;  // rubbed beyond the head, it comes back as soon as that
    if (Clock::Frame() - last > Clock::Frames(Turn) || (bottle - place).Length() > reach) {
        place = bottle;
        frames = 0;
    }
    last = Clock::Frame();
    return ++frames >= Clock::Frames(seconds);
}
