#pragma once
#include "game/promotion/gates/NumberKeys.h"
#include "game/promotion/gates/ParentalGateBase.h"

class UserInterfaceTranslator;

/// The gate that asks for a year of birth and lets ages from 18 to 100 pass. One year in 120 is right, so the same one
/// has to be typed twice in a row, and then nobody may go on tapping while the gate closes. That stops a child who taps
/// at random, at any pace. It never says no: one may try again at once, and closing it destroys it.
class ParentalGateBirthYear : public ParentalGateBase {
public:
    /// The place of one digit.
    struct AnswerObject {
        Ref<Label> answerText;
        Ref<Animator> answerAnimation;

        static void Describe(TypeBuilder<AnswerObject>& type);
    };

    Ref<Animator> _parentalAnimator;
    Ref<Button> _clearButton, _closeButton;
    std::vector<Ref<Button>> _clickableButtons;  // for the digits from 0 on
    std::vector<AnswerObject> _answerObjects;    // four, from the left
    Ref<AudioSource> _errorAudioSource, _clickAudioSource, _deleteAudioSource;
    Ref<UserInterfaceTranslator> _question;
    std::string _onceMore;  // its key once a right year was typed

    void ClickedNumber(int number);
    void ClearLastEnteredNumber();
    void CloseParentalGate() { Close(); }
    int GetAge() const;  // the year that was typed; 0 while it is none

protected:
    void Wake() override { SetupParentalGate(); }
    void Update() override;  // a keyboard's keys press the buttons
    std::optional<bool> Answer() const override;

private:
    int _answerCurrentPosition = 0;
    bool _answeredCorrectly = false;
    bool isClosing = false;  // the keys are still there, but nothing they do counts
    std::string yearToRepeat, firstQuestion;
    NumberKeys keys;

    void SetupParentalGate();
    std::string Typed() const;
    const AnswerObject& CurrentSlot() const { return _answerObjects.at(_answerCurrentPosition); }
    Task<bool> StaysUntouched(float seconds);  // false as soon as a finger or a key comes down
    Task<> MathOperation();
    void SubtractTry();
    void AskAgain();
    bool IsYearTyped() const;
    void EmptySlots();  // a moment after the answer, or as soon as somebody types on
    Task<> Close();
    void ChangeButtonsState(bool state);

    static void Describe(TypeBuilder<ParentalGateBirthYear>& type);
    friend TypeAccess;
};
