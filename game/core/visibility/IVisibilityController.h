#pragma once
#include "engine/core/Event.h"
#include "game/core/Engine.h"

enum class VisiblityState : int32_t { Visible = 0, BecomingVisible = 1, Invisible = 2, BecomingInvisible = 3 };

/// Knows how to show and hide one thing.
struct IVisibilityController {
    virtual VisiblityState State() const = 0;
    virtual void SetVisible(bool visible) = 0;
    Event<IVisibilityController*> VisibleStateChanged;

protected:
    ~IVisibilityController() = default;
};

namespace VisiblilityControllerExtensions {
bool IsVisible(const IVisibilityController& controller);  // or about to be
Task<> WaitStateAsync(Ref<IVisibilityController> controller, VisiblityState state, CancelToken token);
}
