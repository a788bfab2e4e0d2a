#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"
#include "game/core/Engine.h"

/// Lets a button on a canvas give way under the finger.
class ShrinkWhilePressed : public Component, public IPointerDown, public IPointerUp {
public:
    float pressedScale = 0.9f;

    void PointerDown(const PointerEvent& event) override;
    void PointerUp(const PointerEvent& event) override;

protected:
    void OnDisabled() override;  // it would never hear of the release

private:
    static void Describe(TypeBuilder<ShrinkWhilePressed>& type);
    friend TypeAccess;
};
