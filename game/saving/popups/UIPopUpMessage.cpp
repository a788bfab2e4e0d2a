#include "game/saving/popups/UIPopUpMessage.h"
#include "engine/core/TypeBuilder.h"
#include "game/saving/popups/UIClickable.h"

void UIPopUpMessage::Start() {
    if (btnOk) btnOk->OnClick.Add(this, &UIPopup::Hide);
}

void UIPopUpMessage::Describe(TypeBuilder<UIPopUpMessage>& type) {
    type.Name("Game", "Brenvik.UIPopUpMessage");
    type.Base<UIPopup>();
    type.Field("btnOk", &UIPopUpMessage::btnOk);
}
template struct Registered<UIPopUpMessage>;
