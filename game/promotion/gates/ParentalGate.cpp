#include "game/promotion/gates/ParentalGate.h"
#include <algorithm>
#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"

void ParentalGate::SetupParentalGate() {
    _closeButton->OnClick.Add(this, &ParentalGate::CloseParentalGate);
    for (Ref<Button> button : _buttons) _buttonAnimators.push_back(button->Owner().Get<Animator>());
    routines.resize(_buttons.size());
    sum = MathOperation();
    keys.Listen(_buttons, std::bind_front(&ParentalGate::ClickedNumber, this));
}

int ParentalGate::MathOperation() {
    const int first = Chance().Between(1, 8), second = Chance().Between(1, 9 - first);
    _numberTexts.at(0)->text = std::to_string(first);
    _numberTexts.at(1)->text = std::to_string(second);
    return first + second;
}

std::optional<bool> ParentalGate::Answer() const {
    if (_numbers.empty()) return std::nullopt;
    return _numbers.front() == sum;
}

void ParentalGate::ClickedNumber(int number) {
    if (Animator* animator = _buttonAnimators.at(number)) animator->SetTrigger("Tapped");
    _buttonIterator = number;
    _numbers.push_back(number + 1);
    if (_numbers.front() == sum || allowedMistakes < 1) return;
    _numbers.pop_back();
    SubtractTry();
}

void ParentalGate::SubtractTry() {
    --allowedMistakes;
    RoutineHandle& flash = routines[_buttonIterator];
    StopRoutine(flash);
    flash = StartRoutine(WrongButtonColorLerp(_buttons[_buttonIterator]->Owner().Get<Picture>()));
}

Routine ParentalGate::WrongButtonColorLerp(Ref<Picture> image) {
    const int frames = Clock::Frames(0.5f);
    for (int frame = 1; frame <= frames; ++frame) {
        const float white = static_cast<float>(frame) / static_cast<float>(frames);
        image->color = {1, white, white, 1};
        co_await NextFrame();
    }
}

void ParentalGate::CloseParentalGate() { _numbers = {-1}; }  // which no sum is

void ParentalGate::Describe(TypeBuilder<ParentalGate>& type) {
    type.Name("Game", "CrossPromo.ParentalGate");
    type.Base<ParentalGateBase>();
    type.NeverSaved();
    type.Field("_buttons", &ParentalGate::_buttons);
    type.Field("_numberTexts", &ParentalGate::_numberTexts);
    type.Field("_closeButton", &ParentalGate::_closeButton);
    type.Field("allowedMistakes", &ParentalGate::allowedMistakes);
    type.Method("ClickedNumber", &ParentalGate::ClickedNumber);
    type.Method("CloseParentalGate", &ParentalGate::CloseParentalGate);
}
template struct Registered<ParentalGate>;
