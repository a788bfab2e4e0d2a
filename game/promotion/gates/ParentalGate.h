#pragma once
#include "engine/scene/RoutineHandle.h"
#include "game/promotion/gates/NumberKeys.h"
#include "game/promotion/gates/ParentalGateBase.h"

/// The gate that asks for the sum of two small numbers.
class ParentalGate : public ParentalGateBase {
public:
    std::vector<Ref<Button>> _buttons;     // for the answers from 1 on
    std::vector<Ref<Label>> _numberTexts;  // the two numbers
    Ref<Button> _closeButton;
    int allowedMistakes = 0;  // wrong taps that are still forgiven

    void ClickedNumber(int number);  // the index of the button
    void CloseParentalGate();

protected:
    void Wake() override { SetupParentalGate(); }
    std::optional<bool> Answer() const override;

private:
    int sum = 0;
    int _buttonIterator = 0;  // the one tapped last
    std::vector<Ref<Animator>> _buttonAnimators;
    std::vector<int> _numbers;  // the answers that were not forgiven; the first decides
    std::vector<RoutineHandle> routines;
    NumberKeys keys;

    void SetupParentalGate();
    int MathOperation();
    void SubtractTry();
    Routine WrongButtonColorLerp(Ref<Picture> image);

    static void Describe(TypeBuilder<ParentalGate>& type);
    friend TypeAccess;
};
