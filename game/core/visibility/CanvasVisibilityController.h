#pragma once
#include "engine/scene/Component.h"
#include "game/core/visibility/IVisibilityController.h"

/// Shows and hides the canvas on its object, together with its touches.
class CanvasVisibilityController : public Component, public IVisibilityController {
public:
    VisiblityState State() const override { return state; }
    void SetVisible(bool visible) override;
    Ref<engine::Canvas> Canvas();

protected:
    void Wake() override;

private:
    Ref<engine::Canvas> _canvas;
    Ref<TouchReceiver> _raycaster;
    VisiblityState state{};

    static void Describe(TypeBuilder<CanvasVisibilityController>& type);
    friend TypeAccess;
};
