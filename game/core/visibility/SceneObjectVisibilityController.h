#pragma once
#include "engine/scene/Component.h"
#include "game/core/visibility/IVisibilityController.h"

/// Shows and hides its object by activation. Somebody else's activation counts, but raises no event.
class SceneObjectVisibilityController : public Component, public IVisibilityController {
public:
    VisiblityState State() const override;
    void SetVisible(bool visible) override;

private:
    static void Describe(TypeBuilder<SceneObjectVisibilityController>& type);
    friend TypeAccess;
};
