#pragma once
#include "game/core/Engine.h"

/// Wants the back key.
struct IHandleBackButton {
    virtual bool HandlesBack() = 0;  // whether it takes the key now
    virtual void HandleBackButton() = 0;

protected:
    ~IHandleBackButton() = default;
};
