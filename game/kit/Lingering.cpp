#include "game/kit/Lingering.h"
#include <utility>
#include "engine/core/Clock.h"
#include "game/core/camera/ZDCameraBounds.h"
#include "game/core/objects/ZDDraggableObject.h"

bool Kit::Lingering::IsEnough(const ZDDraggableObject& tool, const Component& target) {
    const float tremble = ZDCameraBounds::Instance()->Tremble();
    constexpr float Stroke = 1.5f;
    constexpr float Turn = 0.3f;  // seconds, in which it comes back when it is rubbed beyond the target
    constexpr float Long = 5;     // seconds, which pass at once for what is let go there
    const Moment now{tool.WorldPosition(), Clock::Frame()};
    const auto lasts = [&](const Moment& since, float seconds, float reach) {
        return now.frame - since.frame + 1 >= Clock::Frames(seconds) && (now.place - since.place).Length() <= reach;
    };
    const int64_t missed = now.frame - std::exchange(last, now.frame);
    if (std::exchange(over, &target) != &target || missed > Clock::Frames(Turn)) came = stopped = now;
    if (!lasts(stopped, 0, tremble)) stopped = now;
    return lasts(stopped, 0.4f, tremble) || lasts(came, 0.8f, Stroke) || tool.TimeHoverSocket() > Long;
}
