#include "game/saving/popups/UIMathBoard.h"
#include <utility>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/runtime/utilities/Randomizer.h"
#include "game/saving/popups/UITextButton.h"

void UIMathBoard::Start() {
    for (const Ref<UITextButton>& button : txtBtnAnswers) button->OnClickThis.Add(this, &UIMathBoard::Answer);
    _closeButton->OnClick.Add(this, &UIMathBoard::Hide);
}

void UIMathBoard::Show(std::function<void()> action) {
    _action = std::move(action);
    DrawQuestion();
    txtTryAgain->SetEnabled(false);
    Owner().SetActive(true);
}

void UIMathBoard::Hide() {
    _action = nullptr;
    Owner().SetActive(false);
}

void UIMathBoard::DrawQuestion() {
    Randomizer addends(1, 8), others(1, 8), places(0, 2);
    int first = addends.getRandom(), second = addends.getRandom();
    while (first + second > 9) second = addends.getRandom();

    const int sum = first + second;
    std::vector<int> answers{sum};
    while (answers.size() < 3)
        if (int other = others.getRandom(); other != sum) answers.push_back(other);

    for (int answer : answers) {
        UITextButton& button = *txtBtnAnswers.at(static_cast<size_t>(places.getRandom()));
        button.txt->text = std::to_string(answer);
        button.isCorrect = answer == sum;
    }
    txtQuestion->text = std::to_string(first) + "+" + std::to_string(second) + " = ?";
}

void UIMathBoard::Answer(UIClickable* clicked) {
    Ref<UITextButton> button = clicked->Owner().Get<UITextButton>();
    if (button->uniqueID.find("answer") == std::string::npos) return;
    if (!button->isCorrect) {
        txtTryAgain->SetEnabled(true);
        return DrawQuestion();
    }
    if (auto action = std::exchange(_action, nullptr)) action();
    Hide();
}

void UIMathBoard::Describe(TypeBuilder<UIMathBoard>& type) {
    type.Name("Game", "Brenvik.UIMathBoard");
    type.Base<Component, ICanHide, IParentalControl>();
    type.Field("txtQuestion", &UIMathBoard::txtQuestion);
    type.Field("txtBtnAnswers", &UIMathBoard::txtBtnAnswers);
    type.Field("txtTryAgain", &UIMathBoard::txtTryAgain);
    type.Field("_closeButton", &UIMathBoard::_closeButton);
    type.Method("Hide", &UIMathBoard::Hide);
}
template struct Registered<UIMathBoard>;
