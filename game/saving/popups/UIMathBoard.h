#pragma once
#include <functional>
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/saving/popups/IParentalControl.h"

class UIClickable;
class UITextButton;

/// The easiest parental gate: a sum with three answers. A wrong one brings a new sum, so random taps pass it soon.
class UIMathBoard : public Component, public IParentalControl {
public:
    Ref<Label> txtQuestion, txtTryAgain;
    std::vector<Ref<UITextButton>> txtBtnAnswers;  // three, each with "answer" in its `uniqueID`

    void Show(std::function<void()> action) override;
    void Hide() override;

protected:
    void Start() override;

private:
    Ref<UIClickable> _closeButton;
    std::function<void()> _action;

    void DrawQuestion();
    void Answer(UIClickable* clicked);

    static void Describe(TypeBuilder<UIMathBoard>& type);
    friend TypeAccess;
};
