#pragma once
#include "game/core/Engine.h"

/// Food whose crumbs have a colour of their own. List it in `type.Base<...>`, or look-ups do not find it.
struct IHasCrumbColor {
    virtual Color CrumbColor() const = 0;  // white: none

protected:
    ~IHasCrumbColor() = default;
};
