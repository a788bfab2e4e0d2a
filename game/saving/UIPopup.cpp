#include "game/saving/UIPopup.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void UIPopup::Show() { Owner().SetActive(true); }
void UIPopup::Hide() { Owner().SetActive(false); }

void UIPopup::Describe(TypeBuilder<UIPopup>& type) {
    type.Name("Game", "UIPopup");
    type.Base<Component, ICanHide>();
    type.Method("Show", &UIPopup::Show);
    type.Method("Hide", &UIPopup::Hide);
}
template struct Registered<UIPopup>;
