#pragma once
#include <functional>
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/visibility/ICanHide.h"

class UIClickable;
class UITextButton;

/// The parental gate: a sum with three answers. A wrong one brings a new sum.
class UIMathBoard : public Component, public ICanHide {
public:
    Ref<Label> txtQuestion, txtTryAgain;
    std::vector<Ref<UITextButton>> txtBtnAnswers;  // three, each with "answer" in its `uniqueID`

    void Show(std::function<void()> action);  // what the right answer runs
    void Hide() override;                     // drops the action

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
