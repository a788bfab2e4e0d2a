#include "game/saving/popups/UIPopupBackHandler.h"
#include "engine/core/TypeBuilder.h"
#include "game/runtime/backkey/BackButtonHandler.h"
#include "game/saving/UIPopup.h"

bool UIPopupBackHandler::HandlesBack() { return Popup->Active(); }
void UIPopupBackHandler::HandleBackButton() { Popup->Hide(); }
void UIPopupBackHandler::OnEnabled() { BackButtonHandler::Handler()->AddHandler(this, Priority); }

void UIPopupBackHandler::OnDisabled() {
    if (auto keys = BackButtonHandler::Handler()) keys->RemoveHandler(this);
}

void UIPopupBackHandler::Describe(TypeBuilder<UIPopupBackHandler>& type) {
    type.Name("Game", "Brenvik.UIPopupBackHandler");
    type.Base<Component, IHandleBackButton>();
    type.Field("Popup", &UIPopupBackHandler::Popup);
    type.Field("Priority", &UIPopupBackHandler::Priority);
}
template struct Registered<UIPopupBackHandler>;
