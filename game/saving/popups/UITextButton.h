#pragma once
#include "game/saving/popups/UIClickable.h"

/// A clickable with a label: an answer of the parental gate.
class UITextButton : public UIClickable {
public:
    Ref<Label> txt;
    bool isCorrect = false;

private:
    static void Describe(TypeBuilder<UITextButton>& type);
    friend TypeAccess;
};
