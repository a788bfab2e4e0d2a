#include "game/core/utilities/ZDWaitForSeconds.h"
#include "engine/core/Clock.h"

ZDWaitForSeconds::ZDWaitForSeconds(float time, std::function<bool()> breakCallback)
    : targetTime(Clock::Now() + time), breakCallback(std::move(breakCallback)) {}

bool ZDWaitForSeconds::keepWaiting() const {
    return !Clock::Reached(targetTime) && !(breakCallback && breakCallback());
}
void ZDWaitForSeconds::Break() { targetTime = 0; }
