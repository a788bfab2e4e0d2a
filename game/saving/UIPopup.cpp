#include "game/saving/UIPopup.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

bool UIPopup::Active() const { return Owner().IsActive(); }
void UIPopup::SetActive(bool active) { Owner().SetActive(active); }
void UIPopup::Show() { SetActive(true); }
void UIPopup::Hide() { SetActive(false); }

void UIPopup::Describe(TypeBuilder<UIPopup>& type) {
    type.Name("Game", "UIPopup");
    type.Base<Component, ICanHide>();
    type.Method("Show", &UIPopup::Show);
    type.Method("Hide", &UIPopup::Hide);
}
template struct Registered<UIPopup>;
