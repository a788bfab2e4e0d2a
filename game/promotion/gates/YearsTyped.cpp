#include "game/promotion/gates/YearsTyped.h"
#include <utility>
#include "engine/core/Clock.h"

constexpr double Forgotten = 600;  // seconds after the last try

bool YearsTyped::IsAccepted(const std::string& year, bool isRight, float seconds) {
    if (engine::Clock::Now() - lastAt > Forgotten) Forget();
    lastAt = engine::Clock::Now();
    const std::string before = std::exchange(last, year);
    if (isRight && (year == before || (mistakes <= 1 && seconds <= 5))) return true;
    ++mistakes;
    return false;
}
