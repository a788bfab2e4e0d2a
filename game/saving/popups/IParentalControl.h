#pragma once
#include <functional>
#include "game/core/visibility/ICanHide.h"

/// What a grown-up has to pass before something happens.
struct IParentalControl : ICanHide {
    virtual void Show(std::function<void()> action) = 0;  // `Hide` drops the action

protected:
    ~IParentalControl() = default;
};
