#pragma once
#include "engine/scene/tasks/CancelToken.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

/// A question that only a grown-up can answer.
struct IParentalGate {
    /// True when a grown-up passed. Cancelled with the token, and when the gate is destroyed.
    virtual Task<bool> ShowAsync(CancelToken cancellationToken) = 0;

protected:
    ~IParentalGate() = default;
};
