#include "game/saving/popups/UITextButton.h"
#include "engine/core/TypeBuilder.h"
#include "engine/ui/Label.h"

void UITextButton::Describe(TypeBuilder<UITextButton>& type) {
    type.Name("Game", "Brenvik.UITextButton");
    type.Base<UIClickable>();
    type.Field("txt", &UITextButton::txt);
    type.Field("isCorrect", &UITextButton::isCorrect);
}
template struct Registered<UITextButton>;
