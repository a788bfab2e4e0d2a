#pragma once
#include <functional>
#include "game/core/Engine.h"

/// A wait that can end early. In a routine:
/// `do co_await NextFrame(); while (wait.keepWaiting());`
class ZDWaitForSeconds {
public:
    explicit ZDWaitForSeconds(float time, std::function<bool()> breakCallback = {});  // true ends the wait

    bool keepWaiting() const;
    void Break();

private:
    double targetTime;
    std::function<bool()> breakCallback;
};
