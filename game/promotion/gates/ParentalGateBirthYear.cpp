#include "game/promotion/gates/ParentalGateBirthYear.h"
#include <algorithm>
#include <charconv>
#include "engine/animation/AnimationName.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Date.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Fingers.h"
#include "engine/device/Keyboard.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/runtime/texts/UserInterfaceTranslator.h"

static Ref<Animator> GateAnimator(ParentalGateBirthYear& gate) { return gate._parentalAnimator; }
static const std::string DigitFlickers = "StartFlicker", DigitStands = "Reset";
static const AnimatorName<ParentalGateBirthYear> GateCloses("StartClosing", GateAnimator),
    GateRefuses("StartWrong", GateAnimator), GateWaits("Reset", GateAnimator);
static const bool areDigitsChecked =
    ContentCheck::Add<ParentalGateBirthYear>([](ParentalGateBirthYear& gate, ContentCheck& check) {
        for (const ParentalGateBirthYear::AnswerObject& digit : gate._answerObjects)
            for (const std::string& trigger : {DigitFlickers, DigitStands})
                CheckAnimatorName(digit.answerAnimation, trigger, gate, check);
    });

void ParentalGateBirthYear::SetupParentalGate() {
    _closeButton->OnClick.Add(this, &ParentalGateBirthYear::CloseParentalGate);
    _clearButton->OnClick.Add(this, &ParentalGateBirthYear::ClearLastEnteredNumber);
    keys.Listen(_clickableButtons, std::bind_front(&ParentalGateBirthYear::ClickedNumber, this));
    if (!_clickableButtons.empty()) _clearButton->Owner().SetActive(true);
    if (!_answerObjects.empty()) CurrentSlot().answerAnimation->SetTrigger(DigitFlickers);
    if (_question) firstQuestion = _question->Key();
}

void ParentalGateBirthYear::Update() {
    const char key = Keyboard::Pressed();
    if (key == '\b') _clearButton->PointerClick({});
    if (key >= '0' && key <= '9') _clickableButtons.at(static_cast<size_t>(key - '0'))->PointerClick({});
}

std::optional<bool> ParentalGateBirthYear::Answer() const {
    if (!_answeredCorrectly) return std::nullopt;
    return true;
}

void ParentalGateBirthYear::ClickedNumber(int number) {
    if (isClosing) return;
    if (IsYearTyped()) EmptySlots();
    CurrentSlot().answerAnimation->SetTrigger(DigitStands);
    CurrentSlot().answerText->text = std::to_string(number);
    if (_answerCurrentPosition > 2) {
        MathOperation();
        return;
    }
    _clickAudioSource->Play();
    ++_answerCurrentPosition;
    CurrentSlot().answerAnimation->SetTrigger(DigitFlickers);
}

void ParentalGateBirthYear::ClearLastEnteredNumber() {
    if (isClosing || _answerCurrentPosition == 0 || IsYearTyped()) return;
    _deleteAudioSource->Play();
    CurrentSlot().answerAnimation->SetTrigger(DigitStands);
    CurrentSlot().answerText->text = "_";
    --_answerCurrentPosition;
    CurrentSlot().answerAnimation->SetTrigger(DigitFlickers);
    CurrentSlot().answerText->text = "_";
}

std::string ParentalGateBirthYear::Typed() const {
    std::string digits;
    for (const AnswerObject& slot : _answerObjects) digits += slot.answerText->text;
    return digits;
}

int ParentalGateBirthYear::GetAge() const {
    const std::string digits = Typed();
    int year = 0;
    const char* end = digits.data() + digits.size();
    return std::from_chars(digits.data(), end, year).ptr == end ? year : 0;
}

Task<bool> ParentalGateBirthYear::StaysUntouched(float seconds) {
    const CancelToken show = ShowToken();
    for (int frames = Clock::Frames(seconds); frames > 0 && IsAlive(); --frames) {
        co_await NextFrame(show);
        if (Keyboard::Pressed() || std::ranges::count(Fingers::All(), FingerPhase::Began, &Finger::phase) > 0)
            co_return false;
    }
    co_return true;
}

Task<> ParentalGateBirthYear::MathOperation() {
    const std::string year = Typed(), before = std::exchange(yearToRepeat, "");
    const int64_t age = int64_t{Date::Now().ToCalendar().year} - GetAge();
    if (age < 18 || age > 100 || (!before.empty() && year != before)) co_return SubtractTry();
    if (before.empty()) {
        yearToRepeat = year;
        _clickAudioSource->Play();
        co_return AskAgain();
    }
    isClosing = true;
    _parentalAnimator->SetTrigger(GateCloses);
    const CancelToken show = ShowToken();
    co_await Seconds(0.3f, show);  // a finger may bounce
    _answeredCorrectly = co_await StaysUntouched(0.6f);
    if (_answeredCorrectly || !IsAlive()) co_return;
    isClosing = false;
    ChangeButtonsState(false);  // what that finger strikes is no digit
    AskAgain();
}

void ParentalGateBirthYear::SubtractTry() {
    ChangeButtonsState(false);
    _parentalAnimator->SetTrigger(GateRefuses);
    _errorAudioSource->Play();
    AskAgain();
}

void ParentalGateBirthYear::AskAgain() {
    if (_question) _question->SetKey(yearToRepeat.empty() ? firstQuestion : _onceMore);
    CallLater(&ParentalGateBirthYear::EmptySlots, 0.4f);
}

bool ParentalGateBirthYear::IsYearTyped() const { return CurrentSlot().answerText->text != "_"; }

void ParentalGateBirthYear::EmptySlots() {
    CancelCalls(&ParentalGateBirthYear::EmptySlots);
    if (isClosing) return;
    for (const AnswerObject& slot : _answerObjects) slot.answerText->text = "_";
    _parentalAnimator->SetTrigger(GateWaits);
    _answerCurrentPosition = 0;
    CurrentSlot().answerAnimation->SetTrigger(DigitFlickers);
    ChangeButtonsState(true);
}

void ParentalGateBirthYear::ChangeButtonsState(bool state) {
    for (Ref<Button> button : _clickableButtons) button->interactable = state;
    _clearButton->interactable = state;
}

Task<> ParentalGateBirthYear::Close() {
    if (std::exchange(isClosing, true)) co_return;
    _closeButton->interactable = false;
    _parentalAnimator->SetTrigger(GateCloses);
    const CancelToken show = ShowToken();
    if (_cancellationTokenSource) co_await Seconds(0.9f, show);
    if (IsAlive()) Remove();
}

void ParentalGateBirthYear::AnswerObject::Describe(TypeBuilder<AnswerObject>& type) {
    type.Name("Game", "CrossPromo.ParentalGateBirthYear+AnswerObject");
    type.Field("answerText", &AnswerObject::answerText);
    type.Field("answerAnimation", &AnswerObject::answerAnimation);
}
template struct Registered<ParentalGateBirthYear::AnswerObject>;

void ParentalGateBirthYear::Describe(TypeBuilder<ParentalGateBirthYear>& type) {
    type.Name("Game", "CrossPromo.ParentalGateBirthYear");
    type.Base<ParentalGateBase>();
    type.NeverSaved();
    type.Field("_parentalAnimator", &ParentalGateBirthYear::_parentalAnimator);
    type.Field("_clearButton", &ParentalGateBirthYear::_clearButton);
    type.Field("_closeButton", &ParentalGateBirthYear::_closeButton);
    type.Field("_clickableButtons", &ParentalGateBirthYear::_clickableButtons);
    type.Field("_answerObjects", &ParentalGateBirthYear::_answerObjects);
    type.Field("_errorAudioSource", &ParentalGateBirthYear::_errorAudioSource);
    type.Field("_clickAudioSource", &ParentalGateBirthYear::_clickAudioSource);
    type.Field("_deleteAudioSource", &ParentalGateBirthYear::_deleteAudioSource);
    type.Field("_question", &ParentalGateBirthYear::_question);
    type.Field("_onceMore", &ParentalGateBirthYear::_onceMore);
    type.Method("ClickedNumber", &ParentalGateBirthYear::ClickedNumber);
    type.Method("ClearLastEnteredNumber", &ParentalGateBirthYear::ClearLastEnteredNumber);
    type.Method("CloseParentalGate", &ParentalGateBirthYear::CloseParentalGate);
    type.Method("GetAge", &ParentalGateBirthYear::GetAge);
}
template struct Registered<ParentalGateBirthYear>;
