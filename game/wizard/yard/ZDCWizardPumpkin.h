#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Plays the states "one" and "two" of its animator at a tap, three seconds each.
class ZDCWizardPumpkin : public ZDBehaviour {
public:
    Ref<SpriteRenderer> spriteRenderer;  // for designers; the animator does the showing

protected:
    void Start() override;

private:
    Ref<Animator> anim;
    bool isAnimating = false;

    void HandlePointerDown(Object* sender, Vec2 position);
    Routine Animate();

    static void Describe(TypeBuilder<ZDCWizardPumpkin>& type);
    friend TypeAccess;
};
