#include "game/menus/gifts/GiftSystemBackButtonHandler.h"
#include "engine/core/TypeBuilder.h"
#include "game/menus/gifts/GiftSystemPanel.h"
#include "game/runtime/backkey/BackButtonHandler.h"

// The rooms' handler has the same order 1, and was added before this one.
void GiftSystemBackButtonHandler::Start() {
    _giftSystem = Owner().Get<GiftSystemPanel>();
    BackButtonHandler::Handler()->AddHandler(this, 1);
}

bool GiftSystemBackButtonHandler::HandlesBack() { return _giftSystem && _giftSystem->IsVisible(); }

void GiftSystemBackButtonHandler::HandleBackButton() { _giftSystem->Hide(); }

void GiftSystemBackButtonHandler::Describe(TypeBuilder<GiftSystemBackButtonHandler>& type) {
    type.Name("Game", "GiftSystemBackButtonHandler");
    type.Base<Component, IHandleBackButton>();
    type.NeverSaved();
}
template struct Registered<GiftSystemBackButtonHandler>;
