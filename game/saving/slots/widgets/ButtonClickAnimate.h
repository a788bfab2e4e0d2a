#pragma once
#include "engine/animation/Ease.h"
#include "engine/core/math/Vec3.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

/// Lets a button wobble when it is clicked.
class ButtonClickAnimate : public Component {
protected:
    void Wake() override;

private:
    Ref<Button> _button;
    Vec3 _punch{};  // added to the scale
    float _duration = 0;
    int _vibrato = 0;       // swings, there and back counting as two
    float _elasticity = 0;  // how far it swings back, 0 to 1
    Ease _ease = Ease::Linear;

    void Punch();

    static void Describe(TypeBuilder<ButtonClickAnimate>& type);
    friend TypeAccess;
};
