#pragma once
#include "game/core/Engine.h"

/// A popup or panel that a canvas can close together with all others.
struct ICanHide {
    virtual void Hide() = 0;

protected:
    ~ICanHide() = default;
};
