#pragma once
#include "game/core/Engine.h"

/// What a tap opens, lights or switches for good. Saves leave out a room's fixed part; of those who derive from this,
/// they keep one number, and a child finds them as it left them.
struct IFixture {
    virtual int KeptState() const = 0;
    /// Comes in the first load, and only with another state than the present one. What sounds once is not heard then.
    virtual void TakeUpState(int state) = 0;

protected:
    ~IFixture() = default;
};
