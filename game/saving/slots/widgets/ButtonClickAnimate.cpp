#include "game/saving/slots/widgets/ButtonClickAnimate.h"
#include <algorithm>
#include "engine/animation/Tween.h"
#include "engine/animation/Tweens.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"

void ButtonClickAnimate::Wake() {
    _button = Owner().Get<Button>();
    _button->OnClick.Add(this, &ButtonClickAnimate::Punch);
}

void ButtonClickAnimate::Punch() {
    constexpr int steps = 16;
    AnimationCurve pace;  // punches take their ease only as a curve
    for (int i = 0; i <= steps; ++i) {
        float u = static_cast<float>(i) / steps, half = 0.5f / steps;
        float from = std::max(u - half, 0.f), to = std::min(u + half, 1.f);
        float slope = (Eased(_ease, to) - Eased(_ease, from)) / (to - from);
        pace.keys.push_back({u, Eased(_ease, u), slope, slope});
    }
    Tweens::Stop(&Owner(), TweenKind::PunchScale);  // else an equal one goes on, and this click is not seen
    Tweens::Start(&Owner(), {.kind = TweenKind::PunchScale,
                             .to = _punch,
                             .time = _duration,
                             .ease = pace,
                             .waves = static_cast<float>(_vibrato) / 2,
                             .elasticity = _elasticity});
}

void ButtonClickAnimate::Describe(TypeBuilder<ButtonClickAnimate>& type) {
    type.Name("Game", "SaveSystem.UI.ButtonClickAnimate");
    type.Base<Component>();
    type.Requires<Button>();
    type.Field("_punch", &ButtonClickAnimate::_punch);
    type.Field("_duration", &ButtonClickAnimate::_duration);
    type.Field("_vibrato", &ButtonClickAnimate::_vibrato);
    type.Field("_elasticity", &ButtonClickAnimate::_elasticity);
    type.Field("_ease", &ButtonClickAnimate::_ease);
}
template struct Registered<ButtonClickAnimate>;
