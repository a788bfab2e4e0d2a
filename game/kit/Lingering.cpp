#include "game/kit/Lingering.h"
#include <utility>
#include "engine/core/Clock.h"
#include "game/core/objects/ZDDraggableObject.h"

bool Kit::Lingering::IsEnough(const ZDDraggableObject& tool, const Component& target) {
    if (std::exchange(over, &target) != &target) rest = rubbing = {};
    constexpr float Tremble = 0.34f, Stroke = 1.5f;  // of a child's finger, at rest and rubbing
    constexpr float Long = 5;                        // seconds, which pass at once for what is let go there
    const Vec2 place = tool.WorldPosition();
    const bool rests = rest.Lasts(place, 0.4f, Tremble), rubs = rubbing.Lasts(place, 0.8f, Stroke);
    return rests || rubs || tool.TimeHoverSocket() > Long;
}

bool Kit::Lingering::Stay::Lasts(Vec2 tool, float seconds, float reach) {
    constexpr float Turn = 0.3f;  // rubbed beyond the target, it comes back as soon as that
    if (Clock::Frame() - last > Clock::Frames(Turn) || (tool - place).Length() > reach) {
        place = tool;
        frames = 0;
    }
    last = Clock::Frame();
    return ++frames >= Clock::Frames(seconds);
}
